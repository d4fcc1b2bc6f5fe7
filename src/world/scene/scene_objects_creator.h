#pragma once

#include <cstdint>

#include "scheme/play/skills.h"
#include "world/types.h"

namespace VoWorld {

// For the skills of a pitch: one of these objects comes up.
struct SkillComParam_SceneObjCreator : SkillParamOf<SkillComType::SceneObjCreator> {
    bool Init(const Dictionary& DicParam) override { return ReadKey(DicParam, "ids", sceneObjIDAry); }

    std::vector<uint32_t> sceneObjIDAry;
};

// Puts on the pitch what the table of scene objects describes.
struct SceneObjectsCreator {
    // Null, with a line in the log, for a row that isn't there or lacks something. bDontDestroy: it survives the
    // restart of play.
    static Obj* Create(uint32_t nID, MatchWorld& dungeon, bool bDontDestroy);
    static uint32_t GetResID(uint32_t nID, const MatchWorld& dungeon);  // what it looks like; 0: nothing to load
};

}  // namespace VoWorld
