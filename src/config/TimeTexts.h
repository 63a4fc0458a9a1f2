#pragma once

#include <string>
#include <string_view>

class DateTime;

// How times are written for the player, in his language. One function for each look.
namespace timeTexts {
// What is left, or how long something takes. A time that is over is an empty text, or 00:00.
std::string HHMMSS(int seconds);       // 02:03:04, and 27:00:00 for more than a day
std::string MMSS(int seconds);         // 02:03, 123:04
std::string HoursMinutes(int seconds); // 2h 3min, 27h; at least 1min
std::string DDHH(int seconds);         // 2d 0h, 3h
std::string DDHHMM(int seconds);       // 2d 0h 3min
// The coarser, the longer it is: DDHH or DDHHMM, then HoursMinutes, then MMSS.
std::string Coarse(int seconds);
std::string CoarseWithMinutes(int seconds);
std::string DaysAndHours(int hours);  // 2d 3h, 2d; at least 1h
std::string DaysOrClock(int seconds); // 2d, 15:04:05
// "Time left: 2d 15h", for a hired helper in a colour of his window ("3e8b09"), and for the month card.
std::string HelperLeft(std::string_view time, std::string_view colour);
std::string CardLeft(int seconds);
// How long ago: "3d ago", "just now"; and when somebody was there last: "Here 3d ago".
std::string Ago(int seconds);
std::string LastHere(int seconds);
// How long the player still has to wait for something: "3d to go".
std::string ToGo(int seconds);
// 24 December, 07:56
std::string Moment(DateTime time);
std::string Month(int month); // 12 is December
}
