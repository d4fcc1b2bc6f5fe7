#pragma once

#include "base/text/convert.h"
#include "scheme/ids.h"

// Limits for the numbers that decide how much work a tick takes. Everything moves in short steps, so a huge speed is a
// huge count of steps, and the match seems to hang. The limits lie far beyond what any game wants: they catch typing
// errors and do not tune anything. A number beyond its limits is logged, and the nearest one is taken.
//
//     {7, &SScpRole::nSpeed, Bounded(Limits::speed)}         in a table's columns
//     ReadKey(DicParam, "speed", nSpeed, Limits::speed);    in a parameter record's Init
namespace VoScheme::Limits {

constexpr int32_t longestPitch = 1'000'000;  // a kilometre: the path grid has a cell for each square metre

constexpr Bounds speed{0, 1'000'000};                 // up to a kilometre a second; also for slowing down
constexpr Bounds speedChange{-1'000'000, 1'000'000};  // what is added to a speed, at once or each second
constexpr Bounds percentChange{-1000, 1000};          // percent that are added to a speed
constexpr Bounds bodyRadius{0, 10'000};               // of a hero or a ball: up to ten metres
constexpr Bounds distance{0, longestPitch};           // a range or a length on the pitch
constexpr Bounds divisor{1, INT32_MAX};               // a time or a length that something is divided by
constexpr Bounds timeScale{0, 1000};                  // percent of the normal pace of the match

}  // namespace VoScheme::Limits
