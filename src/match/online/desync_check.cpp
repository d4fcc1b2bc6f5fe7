// The desync check. At the same ticks every client of a network match sends the MD5 of a text of numbers, and the
// battle server compares them. The text is much less than MatchWorld::StateSum covers, but other clients write the
// same, so it can't be extended.

#include <string>

#include "base/math/md5.h"
#include "base/text/format.h"
#include "match/dungeon.h"
#include "match/online/match_client.h"
#include "match/result/scoring.h"
#include "world/object/obj.h"
#include "world/object/registry.h"

namespace VoWorld {

namespace {

std::string PlaceAndDirection(const Obj& obj) {
    const ObjComBase& base = *obj.mComBase;
    return Format("{0}{1}{2}{3}", base.mPosition.x, base.mPosition.z, base.mDirection.x, base.mDirection.z);
}

}  // namespace

void Dungeon::OnSendDataVerify(uint32_t nIndex) const {
    std::string text;
    for (const Obj* hero : Heroes())
        text += Format("{0}{1}{2}", nIndex, hero->mID, PlaceAndDirection(*hero));
    const Obj* ball = mObjManager->mBall(KyVector2::zero, true);
    const auto& score = Statistics().mScore;
    text += Format("{0}{1}{2}{3}", nIndex, ball ? PlaceAndDirection(*ball) : "", score[TeamType::Away],
                   score[TeamType::Home]);
    ClientMatch::Instance().OnSendDataVerify(nIndex, MD5::GetMd5String(text));
}

}  // namespace VoWorld
