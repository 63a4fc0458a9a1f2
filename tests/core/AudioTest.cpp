#include "config/TableFiles.h"

#include "config/QVAudioSgl.h"
#include "core/Audio3D.h"
#include "core/LocalConstKey.h"
#include "engine/Audio.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
// Writes down what is heard, and when it is cut off.
class Ears : public AudioOutput {
public:
	explicit Ears(std::vector<std::string> &heard) : heard(heard) {}

	int Start(const AudioClip &clip, bool loops, float) override
	{
		names.push_back(clip.Name());
		heard.push_back(clip.Name() + (loops ? " for ever" : ""));
		return names.size();
	}
	void SetVolume(int, float) override {}
	void SetPaused(int sound, bool isPaused) override
	{
		heard.push_back((isPaused ? "pause " : "resume ") + names[sound - 1]);
	}
	void Stop(int sound) override { heard.push_back("stop " + names[sound - 1]); }

	std::vector<std::string> &heard;
	std::vector<std::string> names;
};

std::string OneSecondOfSilence()
{
	using namespace std::string_literals;
	return "RIFF\x64\x1f\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x40\x1f\0\0\1\0\x8\0data\x40\x1f\0\0"s +
		   std::string(8000, '\x80');
}
}

class GameAudio : public TableFiles {
protected:
	void SetUp() override
	{
		TableFiles::SetUp();
		for (auto [id, name] : {std::pair(1, "click"), {2, "song"}, {3, "hello"}, {4, "coins1"}, {5, "coins2"}}) {
			Add<QVGame::Sound>({.mID = id, .mValue = name});
			sounds.push_back({name, {AssetKind::Clip, OneSecondOfSilence()}});
		}
		Load();
		Audio::Open(std::make_unique<Ears>(heard));
	}
	void TearDown() override
	{
		TableFiles::TearDown();
		Audio::Close();
	}
	std::vector<std::string> Heard() { return std::exchange(heard, {}); }
	static QVAudioSgl &Player() { return QVAudioSgl::GetInstance(); }

	std::vector<std::string> heard;
};

TEST_F(GameAudio, OnePieceOfMusicAtATime)
{
	Player().Stop();
	Player().PlayBGM(2, true);
	Player().PlayBGM(99, true);
	EXPECT_THAT(Heard(), ElementsAre("song for ever", "stop song")) << "no such music is silence";
	Player().PlayBGM(2, true);
	Heard();

	Preferences::SetInt(LocalConstKey::MusicMute, 1);
	Player().syncStateByPrefs();
	Player().syncStateByPrefs();
	EXPECT_THAT(Heard(), ElementsAre("pause song"));
	Player().PlayBGM("hello", true);
	EXPECT_THAT(Heard(), ElementsAre("stop song"));
	EXPECT_EQ(Player().NowBgmName(), "hello");
}

TEST_F(GameAudio, ShortSoundsGoBesideEachOtherButVoicesWait)
{
	Player().PlayUISoundEffect(1);
	Player().PlayUISoundEffect(1);
	Player().PlayVoice(3);
	Player().PlayVoice(1);
	EXPECT_THAT(Heard(), ElementsAre("click", "click", "hello"));
	Player().PlayVoice("click", true);
	EXPECT_THAT(Heard(), ElementsAre("stop hello", "click"));

	Preferences::SetInt(LocalConstKey::SoundMute, 1);
	Player().PlayUISoundEffect(1);
	Player().PlayVoice("hello", true);
	EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(GameAudio, CoinsThatArriveTogetherClimbAScale)
{
	auto arrive = [](int coins, float apart) {
		for (int i = 0; i < coins; i++) {
			Player().PlayUISoundEffect(4);
			World::Frame(apart);
		}
	};
	arrive(3, 0.1f);
	World::Frame(1);
	arrive(2, 1);
	EXPECT_THAT(Heard(), ElementsAre("coins1", "coins2", "coins2", "coins1", "coins1"));
	arrive(10, 0);
	EXPECT_THAT(Heard(), ElementsAre("coins1", "coins2")) << "no roar";
}

TEST_F(GameAudio, ASoundFromAPlaceGoesWhenItIsOver)
{
	Object &tree = NewObject("tree");
	Player().PlayUISoundEffect(1, tree);
	World::Frame(0);
	EXPECT_THAT(Heard(), ElementsAre("click"));
	World::Frame(0.5f);
	EXPECT_EQ(tree.ChildCount(), 1);
	World::Frame(0.6f);
	EXPECT_EQ(tree.ChildCount(), 0);
}
