#pragma once

// What the guides of the battles say aloud, by the rows of the table "GuideSound".
namespace guideVoice {
// Says a line, and returns how many seconds it takes; 0 when there is no such row.
float Say(int row);
void BeQuiet();
}
