#pragma once

#include "scheme/reading/table.h"

namespace VoScheme {

struct SScpAudio {
    uint32_t nID = 0;
    uint32_t nResID = 0;  // 0: can't be played
    float fVolumeCorrection = 0;
    bool bIsLoop = false;
    uint32_t nMaxDistance = 0;
    uint32_t nMinDistance = 0;
    uint32_t nRelationID = 0;               // a sound that starts while this one plays...
    float fRelationTime = 0;                // ... after so many seconds
    std::vector<uint32_t> szInterruptList;  // sounds that stop when this one starts as a related sound
    bool bIsLocalClient = false;            // only heard from the local player's hero
    float fSpatialBlend = 0;                // 0: equally loud everywhere, 1: heard from its position
    bool bMuscie = false;                   // follows the volume of the music, not that of the sounds
    uint32_t ntype = 0;
    float fPitchMin = 1;
    float fPitchMax = 1;

    // Returns a random pitch between fPitchMin and fPitchMax.
    float PitchValue() const;

    static const Columns<SScpAudio> columns;
};

class SchemeAudio : public TableByID<SchemeID::Audio, SScpAudio> {};

// The spoken sound that goes with a tip.
struct SScpTipsAudio {
    uint32_t nID = 0;
    uint32_t nResID = 0;

    static const Columns<SScpTipsAudio> columns;
};

class SchemeTipsAudio : public TableByID<SchemeID::TipsAudio, SScpTipsAudio> {};

}  // namespace VoScheme
