#pragma once

#include <cstdint>

#include "scheme/play/skills.h"
#include "world/types.h"

namespace VoWorld {

// The settings of a skill that belongs to the pitch: "ids" (a-b-c, required) are the scene objects of which it makes
// one.
struct SkillComParam_SceneObjCreator : SkillParamOf<SkillComType::SceneObjCreator> {
    bool Init(const Dictionary& DicParam) override { return ReadKey(DicParam, "ids", sceneObjIDAry); }

    std::vector<uint32_t> sceneObjIDAry;
};

// Puts on the pitch what the table of scene objects describes. Some of its types (SScpSceneObjects::Type) take further
// keys from the column paramDic, which has the form "key:value;key:value":
//
// - A WallBlock moves to and fro if it has both "moveSpeed", in logic units a second, and "moveLength", the logic units
//   from one turning point to the other. It starts in the direction ("moveDirX", "moveDirZ"), which must be about 1000
//   long, and without a direction it stands still.
// - A portal leads from "pos1" to "pos2" (x-z, required) and back. It takes balls only with "ball", and heroes only
//   with "role".
// - A Goal belongs to the side "camp" (1 or 2), and the other side scores in it. "open" has a number for its front,
//   back, left and right, as in 0-1-1-1: 0 for the mouth, 1 for a closed side. Both are required.
// - A Prop gives the chip "chipID" besides its buffs.
// - A Keeper breaks when a ball of the enemies of "camp" hits it, and shows the resource "hitFX".
// - A MazeMap is the maze "map" of the table MazeMap (required).
struct SceneObjectsCreator {
    // Returns null and logs an error if the row is missing or incomplete. With bDontDestroy the object survives the
    // restart of play.
    static Obj* Create(uint32_t nID, MatchWorld& dungeon, bool bDontDestroy);
    static uint32_t GetResID(uint32_t nID, const MatchWorld& dungeon);  // the resource of its view; 0: none
};

}  // namespace VoWorld
