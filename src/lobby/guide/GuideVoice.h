#pragma once

// Speaks the lines of the battles' guides. A line is a row of the table "GuideSound".
namespace guideVoice {
// Says a line, and returns how many seconds it takes; 0 when there is no such row.
float Say(int row);
void BeQuiet();
}
