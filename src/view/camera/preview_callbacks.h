#pragma once

#include <deque>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// What happens during a fly-through. The cell "callback" of CameraPath.csv has entries with "|" between them. Each is
// the part of the way from 0 to 1, a name and its arguments, with ";" between them: "0.1;BallBorn|0.3;ObjBorn;1".
//
//     ObjBorn;camp                           that side's heroes enter; 1 is the home side and all else the away side
//     BallBorn                               the balls appear
//     SceneFX;path                           activates that object below "Scene"
//     PlayAnim;camp;index;name;effect;audio  shows that hero of the side with this move; the id 0 plays nothing
//     PlayAudio;audio                        plays at the local player's place
//
// An entry with another name, or with a missing or wrong argument, does nothing.

namespace VoView {

struct CameraPreviewCallback {
    float t = 0;
    std::vector<std::string> args;  // the name comes first
};

std::deque<CameraPreviewCallback> ReadPreviewCallbacks(std::string_view text);  // in the order of t
void OnPreviewCallback(std::span<const std::string> args);

}  // namespace VoView
