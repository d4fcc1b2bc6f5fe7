#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "support/view/view_stage.h"

// A ViewStage for tests that must not change with the game's art: pitch 1 and the first skin of hero 1 are plain
// dummies. dummy_stage.cpp has their texts, and the size of the pitch.
class DummyStage : public ViewStage {
public:
    enum : uint32_t {
        cloth = 29000,   // "Cloth", the skin's one material
        figure = 49000,  // "Figure", with the mount points Body, 1 up, and Weapon_1, 2 up
        crate = 49001,   // "Crate", which has nothing
        pitch = 59000,   // "Scene" with "Home", "Away" and the home side's "Banner"
        spark = 69000,   // "Spark", an effect on Body that lives for half a second
        flame = 69001,   // "Flame", one that lives until it is ended
        unknown = 69999  // has no row
    };

    explicit DummyStage(const std::vector<std::string>& rows = {});

    void AddObject(uint32_t nResID, const std::string& name, const std::string& inside);  // before anything loads
    // A view that no object of the match has, once its model has come.
    VoView::ObjView& AddView(uint32_t nID, const VoView::SObjViewComBaseInit& base,
                             VoBase::ObjType nType = VoBase::ObjType::Bullet);
    void Settle() { Frames(10); }  // enough for a few resources to come
};
