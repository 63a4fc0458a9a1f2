#pragma once

#include <string>
#include <string_view>

class DateTime;

// How times are written for the player, in his language. One function for each look.
namespace timeTexts {
// What is left, or how long something takes: 0:30, 12:05, 15:04:05, 2d 15h.
std::string Left(int seconds);
// "Time left: 2d 15h", for a hired helper in a colour of his window ("3e8b09"), and for the month card.
std::string HelperLeft(int seconds, std::string_view colour);
std::string CardLeft(int seconds);
// How long ago: "3d ago", "just now"; and when somebody was there last: "Here 3d ago".
std::string Ago(int seconds);
std::string LastHere(int seconds);
// How long something still is not to be had: "3d to go".
std::string ToGo(int seconds);
// 24 December, 07:56
std::string Moment(DateTime time);
std::string Month(int month); // 12 is December
}
