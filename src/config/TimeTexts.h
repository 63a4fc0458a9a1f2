#pragma once

#include <string>
#include <string_view>

class DateTime;

// Writes times for the player, in his language. There is one function for each format.
namespace timeTexts {
// Write the time left, or how long something takes. When no time is left, the text is empty, or 00:00.
std::string HHMMSS(int seconds);       // 02:03:04, and 27:00:00 for more than a day
std::string MMSS(int seconds);         // 02:03, 123:04
std::string HoursMinutes(int seconds); // 2h 3min, 27h; at least 1min
std::string DDHH(int seconds);         // 2d 0h, 3h
std::string DDHHMM(int seconds);       // 2d 0h 3min
// Choose a coarser format for longer times: DDHH or DDHHMM, then HoursMinutes, then MMSS.
std::string Coarse(int seconds);
std::string CoarseWithMinutes(int seconds);
std::string DaysAndHours(int hours);  // 2d 3h, 2d; at least 1h
std::string DaysOrClock(int seconds); // 2d, 15:04:05
// Write "Time left: 2d 15h": for a hired helper in a colour of his window ("3e8b09"), and for the month card.
std::string HelperLeft(std::string_view time, std::string_view colour);
std::string CardLeft(int seconds);
// Write how long ago something was: "3d ago", "just now"; and when somebody was last in the game: "Here 3d ago".
std::string Ago(int seconds);
std::string LastHere(int seconds);
// Writes how long the player still has to wait for something: "3d to go".
std::string ToGo(int seconds);
// Writes a date and time: "24 December, 07:56".
std::string Moment(DateTime time);
std::string Month(int month); // 12 is December
}
