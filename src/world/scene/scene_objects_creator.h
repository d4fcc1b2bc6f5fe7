#pragma once

#include <cstdint>

#include "scheme/play/skills.h"
#include "world/types.h"

namespace VoWorld {

// The settings of a skill that belongs to the pitch: the scene objects of which it makes one.
struct SkillComParam_SceneObjCreator : SkillParamOf<SkillComType::SceneObjCreator> {
    bool Init(const Dictionary& DicParam) override { return ReadKey(DicParam, "ids", sceneObjIDAry); }

    std::vector<uint32_t> sceneObjIDAry;
};

// Puts on the pitch what the table of scene objects describes.
struct SceneObjectsCreator {
    // Returns null and logs an error if the row is missing or incomplete. With bDontDestroy the object survives the
    // restart of play.
    static Obj* Create(uint32_t nID, MatchWorld& dungeon, bool bDontDestroy);
    static uint32_t GetResID(uint32_t nID, const MatchWorld& dungeon);  // the resource of its view; 0: none
};

}  // namespace VoWorld
