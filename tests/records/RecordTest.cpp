#include "engine/UnknownFields.h"
#include "records/gs_board.h"
#include "records/gs_economy.h"
#include "records/gs_login.h"
#include "records/gs_message.h"
#include "records/gs_shared.h"
#include "records/qv_element.h"

#include <google/protobuf/compiler/importer.h>
#include <google/protobuf/dynamic_message.h>
#include <google/protobuf/util/message_differencer.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <random>

namespace proto = google::protobuf;

namespace {
// Protobuf, the usual library for this format, with the same schemas. Each side must read what the other one writes.
class Peer : public proto::compiler::MultiFileErrorCollector {
public:
	Peer()
	{
		mFolder.MapPath("", SCHEMAS);
		for (const auto &file : std::filesystem::directory_iterator(SCHEMAS))
			files.push_back(mImporter.Import(file.path().filename()));
	}
	void AddError(const std::string &file, int line, int, const std::string &message) override
	{
		ADD_FAILURE() << file << ":" << line << ": " << message;
	}

	std::unique_ptr<proto::Message> Make(const proto::Descriptor *kind)
	{
		return std::unique_ptr<proto::Message>(mMessages.GetPrototype(kind)->New());
	}

	void Fill(proto::Message &message, int depth = 0)
	{
		const proto::Reflection &access = *message.GetReflection();
		for (int i = 0; i < message.GetDescriptor()->field_count(); i++) {
			const proto::FieldDescriptor *field = message.GetDescriptor()->field(i);
			if (!field->is_required() && (depth > 4 || mRandom() % 3 == 0))
				continue;
			for (int times = field->is_repeated() ? mRandom() % 4 : 1; times > 0; times--)
				Put(message, access, field, depth);
		}
	}

	std::vector<const proto::FileDescriptor *> files;

private:
	void Put(proto::Message &message, const proto::Reflection &access, const proto::FieldDescriptor *field, int depth)
	{
		const std::int64_t values[] = {0, 1, -1, 127, 128, 300, -300, INT32_MAX, INT32_MIN, std::int64_t(mRandom())};
		const std::int64_t number = values[mRandom() % std::size(values)];
		auto put = [&](auto set, auto add, auto value) {
			if (field->is_repeated())
				(access.*add)(&message, field, value);
			else
				(access.*set)(&message, field, value);
		};
		using R = proto::Reflection;
		switch (field->cpp_type()) {
		case proto::FieldDescriptor::CPPTYPE_INT32:
			return put(&R::SetInt32, &R::AddInt32, std::int32_t(number));
		case proto::FieldDescriptor::CPPTYPE_UINT32:
			return put(&R::SetUInt32, &R::AddUInt32, std::uint32_t(number));
		case proto::FieldDescriptor::CPPTYPE_INT64:
			return put(&R::SetInt64, &R::AddInt64, number << 20);
		case proto::FieldDescriptor::CPPTYPE_UINT64:
			return put(&R::SetUInt64, &R::AddUInt64, std::uint64_t(number));
		case proto::FieldDescriptor::CPPTYPE_FLOAT:
			return put(&R::SetFloat, &R::AddFloat, number / 7.0f);
		case proto::FieldDescriptor::CPPTYPE_DOUBLE:
			return put(&R::SetDouble, &R::AddDouble, number / 7.0);
		case proto::FieldDescriptor::CPPTYPE_BOOL:
			return put(&R::SetBool, &R::AddBool, number != 0);
		case proto::FieldDescriptor::CPPTYPE_STRING:
			return put(&R::SetString, &R::AddString, std::string(mRandom() % 200, char('a' + mRandom() % 26)));
		default:
			return Fill(
				field->is_repeated() ? *access.AddMessage(&message, field) : *access.MutableMessage(&message, field),
				depth + 1);
		}
	}

	proto::compiler::DiskSourceTree mFolder;
	proto::compiler::Importer mImporter{&mFolder, this};
	proto::DynamicMessageFactory mMessages;
	inline static std::mt19937 mRandom{7}; // gives other numbers when a test is repeated
};
}

TEST(Records, EveryOneIsUnderstoodByTheStandardLibraryAndUnderstandsIt)
{
	Peer peer;
	int count = 0;
	for (const proto::FileDescriptor *file : peer.files) {
		for (int i = 0; i < file->message_type_count(); i++) {
			const proto::Descriptor *kind = file->message_type(i);
			const RecordInfo *info = FindRecord(kind->full_name());
			ASSERT_TRUE(info) << kind->full_name();
			for (int round = 0; round < 5; round++, count++) {
				auto theirs = peer.Make(kind), back = peer.Make(kind);
				peer.Fill(*theirs);
				std::shared_ptr<void> ours = info->make();
				DecodeRecord(*info, ours.get(), theirs->SerializeAsString());
				ASSERT_TRUE(back->ParseFromString(EncodeRecord(*info, ours.get()))) << kind->full_name();
				// Values that equal their default are left out by one and written by the other.
				ASSERT_TRUE(proto::util::MessageDifferencer::Equivalent(*theirs, *back))
					<< kind->full_name() << "\n"
					<< theirs->ShortDebugString() << "\n"
					<< back->ShortDebugString();
			}
		}
	}
	EXPECT_GT(count, 4000);
}

TEST(Records, WhatNobodyHasSetIsWrittenOnlyWhereItIsRequired)
{
	Peer peer;
	for (const proto::FileDescriptor *file : peer.files) {
		for (int i = 0; i < file->message_type_count(); i++) {
			const proto::Descriptor *kind = file->message_type(i);
			const RecordInfo *info = FindRecord(kind->full_name());
			const std::shared_ptr<void> fresh = info->make();
			bool needsRecord = false;
			for (int j = 0; j < kind->field_count(); j++)
				needsRecord |= kind->field(j)->is_required() && kind->field(j)->message_type();
			if (needsRecord) {
				EXPECT_THROW(EncodeRecord(*info, fresh.get()), FormatError) << kind->full_name();
				continue;
			}
			auto theirs = peer.Make(kind);
			ASSERT_TRUE(theirs->ParseFromString(EncodeRecord(*info, fresh.get()))) << kind->full_name();
			std::vector<const proto::FieldDescriptor *> written;
			theirs->GetReflection()->ListFields(*theirs, &written);
			for (const proto::FieldDescriptor *field : written)
				EXPECT_TRUE(field->is_required()) << field->full_name();
		}
	}
}

namespace {
std::string Hex(const std::string &bytes)
{
	std::string hex;
	for (unsigned char byte : bytes) {
		char digits[3];
		std::snprintf(digits, sizeof digits, "%02x", byte);
		hex += digits;
	}
	return hex;
}
}

TEST(Records, WhatIsWrittenAndWhatIsLeftOut)
{
	GSProto::CSMessage message;
	EXPECT_EQ(Hex(Encode(message)), "0800") << "required numbers are always there";
	message.iCmd = GSProto::CMD_PING;
	EXPECT_EQ(Hex(Encode(message)), "089c4e");
	message.iCmd = GSProto::CMD_QUERY_ASSETS;
	message.csQueryAssets.Make();
	EXPECT_EQ(Hex(Encode(message)), "08ba4eb20900") << "an empty record is not an absent one";

	GSProto::CMD_PUSH_SERVER_DATA_SC push;
	EXPECT_EQ(Encode(push), "") << "all at their default of -1";
	push.iUnionMoney = 0;
	EXPECT_EQ(Encode(push).size(), 2u) << "0 is no default here";

	GSProto::CMD_RS_AUTH_CS login;
	try {
		Encode(login);
		FAIL() << "the account is required";
	} catch (const FormatError &error) {
		EXPECT_STREQ(error.what(), "GSProto.CMD_RS_AUTH_CS lacks its record accountInfo");
	}
	login.accountInfo.Make();
	EXPECT_NO_THROW(Encode(login));

	QVGame::Element table;
	table.mSzDataList.emplace_back();
	EXPECT_THROW(Encode(table), FormatError) << "a row that is absent";
}

TEST(Records, OfWhatComesTwiceTheLastNumberCountsRecordsMergeAndListsGrow)
{
	GSProto::AccountAssets one{.iGold = 1, .iDiamond = 5}, other{.iGold = 2, .iDiamond = 5};
	one.szItemList.emplace_back(GSProto::ItemInfo{.iItemID = 11});
	other.szItemList.emplace_back(GSProto::ItemInfo{.iItemID = 12});
	one.playerAction.Make().iComposeEquipmentBegin = 3;
	other.playerAction.Make().iComposeEquipmentLeft = 4;
	one.iKekedou = -7;

	const auto both = Decode<GSProto::AccountAssets>(Encode(one) + Encode(other));
	EXPECT_EQ(both.iGold, 2);
	EXPECT_EQ(both.iKekedou, -7);
	ASSERT_EQ(both.szItemList.size(), 2u);
	EXPECT_EQ(both.szItemList[1]->iItemID, 12);
	EXPECT_EQ(both.playerAction->iComposeEquipmentBegin, 3);
	EXPECT_EQ(both.playerAction->iComposeEquipmentLeft, 4);
}

TEST(Records, DamagedBytesAreRefusedAndNothingBehindThemIsRead)
{
	GSProto::SCMessage message;
	message.iCmd = GSProto::CMD_RS_AUTH;
	auto &answer = message.scAuth.Make();
	answer.strUUID = "u1";
	answer.iTimeMilliseconds = 1700000000000;
	const std::string whole = Encode(message);
	EXPECT_EQ(Decode<GSProto::SCMessage>(whole).scAuth->iTimeMilliseconds, 1700000000000u);
	for (std::size_t length = 4; length < whole.size(); length++) {
		const std::unique_ptr<char[]> exact(new char[length]);
		std::copy_n(whole.data(), length, exact.get());
		EXPECT_THROW(Decode<GSProto::SCMessage>({exact.get(), length}), FormatError) << length;
	}
	for (const std::string &bytes :
		{std::string("\x08", 1), std::string("\x08\xff\xff\xff\xff\xff\xff\xff\xff\xff\xff\x01"),
			std::string("\x00\x01", 2), std::string("\x0b"), std::string("\x12\x7f"), std::string("\x0e\x01")})
		EXPECT_THROW(Decode<GSProto::SCMessage>(bytes), FormatError) << Hex(bytes);
	// Nested groups, which no schema has.
	EXPECT_NO_THROW(Decode<GSProto::SCMessage>(std::string(9, '\x0b') + std::string(9, '\x0c')));
	EXPECT_THROW(Decode<GSProto::SCMessage>(std::string(99999, '\x0b') + std::string(99999, '\x0c')), FormatError);
	EXPECT_EQ(Decode<GSProto::stKnapsack>("\x0a\x03\x01\x02\x03").lstKnapsackBlocks.size(), 3u) << "in one piece";
}

TEST(Records, WhatANewerGameHasWrittenIsPassedOverAndStaysInItsRecord)
{
	// A field of each form.
	const std::string unknown("\xa0\x1f\x05\xa1\x1f"
							  "12345678\xa2\x1f\x01x\xa3\x1f\x08\x01\xa4\x1f\xa5\x1f"
							  "1234",
		29);
	EXPECT_EQ(Decode<GSProto::SCMessage>(unknown + "\x08\x07").iCmd, 7);

	auto mapWithWorker = [&](int element) {
		const std::string worker = Encode(GSProto::stTuvo{.iBlockID = element}) + unknown;
		return std::string("\x12") + char(worker.size()) + worker;
	};
	const auto map = Decode<GSProto::stExternInfo>(mapWithWorker(561));
	map.lstTuvo.at(0)->iBlockID = 562;
	EXPECT_EQ(*UnknownFields(map.lstTuvo[0]), unknown);
	EXPECT_FALSE(UnknownFields(RecordRef(GSProto::stTuvo())));
	EXPECT_EQ(Hex(Encode(map)), Hex(mapWithWorker(562)));
}

TEST(Records, FieldsAreFoundByName)
{
	QVGame::Element table;
	AnyRecord any(table);
	AnyRecord row = any.AddRow("mSzDataList");
	row.SetNumber("mBlockID", 601);
	row.SetText("mBlockName", "Seedling");
	EXPECT_EQ(table.mSzDataList[0]->mBlockID, 601);
	EXPECT_EQ(any.Row("mSzDataList", 0).Text("mBlockName"), "Seedling");
	EXPECT_THROW(row.Text("mBlockID"), FormatError);
	EXPECT_THROW(row.Number("mBlockCount"), FormatError);
	EXPECT_THROW(any.Row("mSzDataList", 1), FormatError);

	RecordRef<QVGame::ElementItem> shared = table.mSzDataList[0], absent;
	shared->mNextId = 602;
	EXPECT_EQ(table.mSzDataList[0]->mNextId, 602);
	EXPECT_THROW(absent->mNextId++, NoneError);
}
