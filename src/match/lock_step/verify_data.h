/*
 * Builds the text lines of a match trace, with one small struct for each kind of line. A caller
 * fills the public fields and calls ToString, which returns the line and changes nothing; writing
 * it somewhere is left to the caller. The structs share SVerifyData only for SixDecimals: nothing
 * is virtual, so ToString has to be called on the concrete type, not through a reference to the
 * base. Traces are compared as text, so the order of the fields, the separators and the number
 * format are all part of a line.
 */
#pragma once

#include <fmt/format.h>

#include <cstdint>
#include <string>

#include "base/game/object_types.h"
#include "base/math/vector.h"
#include "base/text/enum_name.h"
#include "base/text/format.h"
#include "match/lock_step/operations.h"
#include "match/phases/combat_states.h"
#include "match/phases/statuses.h"
#include "world/control/actions.h"

namespace VoWorld {

// Lines for a trace of a match, by which two clients can be compared; SVerifyDataInfo is another such line. No match
// writes them by itself: add them to the code while you search for a difference.
struct SVerifyData {
    // Prints a fixed six decimals, so (1, 0.5, 0) becomes (1.000000, 0.500000, 0.000000). Values
    // that differ by less than that can print alike, and the trace then doesn't show the
    // difference.
    static std::string SixDecimals(const Vector3& v) { return fmt::format("({:.6f}, {:.6f}, {:.6f})", v.x, v.y, v.z); }
};

struct SVerifyDataStart : SVerifyData {
    std::string ToString() const { return "[START]"; }
};

struct SVerifyDataEnd : SVerifyData {
    std::string ToString() const { return "[END]"; }
};

// The base counts as the first element of a braced list, so the fields come after an empty pair:
// {{}, 12, 3} prints FRAME-12-3.
struct SVerifyFrameInfo : SVerifyData {
    uint32_t nID = 0;
    int32_t nOpCount = 0;

    std::string ToString() const { return Format("FRAME-{0}-{1}", nID, nOpCount); }
};

struct SVerifyFrameInfoNet : SVerifyData {
    uint32_t nID = 0;
    int32_t nOpCount = 0;
    bool bPacket = false;
    uint32_t nLastFrameID = 0;

    // The order in the line is not that of the fields: nLastFrameID is printed before nOpCount.
    // With bPacket set, frame 12, last frame 10 and 3 inputs give [PACKET] NET FRAME-12-10-3.
    std::string ToString() const {
        return Format("[{0}] NET FRAME-{1}-{2}-{3}", bPacket ? "PACKET" : "NORMAL", nID, nLastFrameID, nOpCount);
    }
};

struct SVerifyMoveInfo : SVerifyData {
    uint32_t nUserID = 0;
    int32_t nMoveDirX = 0;
    int32_t nMoveDirZ = 0;

    // A minus sign directly follows the separator: user 7 with the direction (707, -707) gives
    // MOVE-7-707--707.
    std::string ToString() const { return Format("MOVE-{0}-{1}-{2}", nUserID, nMoveDirX, nMoveDirZ); }
};

struct SVerifyAIAction : SVerifyData {
    uint32_t nID = 0;
    AIActionID nActionID{};
    std::string szParam;

    std::string ToString() const { return Format("AIAction-{0}-{1}-{2}", nID, EnumName(nActionID), szParam); }
};

struct SVerifyAIActionMove : SVerifyData {
    uint32_t nID = 0;
    std::string szMsg;
    KyVector2 pos;
    KyVector2 dir;

    // The second pair has no space after its comma, unlike the first, which matters to a tool that
    // splits the line.
    std::string ToString() const {
        return Format("AIActionMove {0}-{1} [{2}, {3}] [{4},{5}]", nID, szMsg, pos.x, pos.z, dir.x, dir.z);
    }
};

struct SVerifyDungeonStatus : SVerifyData {
    DungeonStatusID nID{};
    std::string szParam;

    std::string ToString() const { return Format("Dungeon-{0}-{1}", EnumName(nID), szParam); }
};

struct SVerifyOpData : SVerifyData {
    uint32_t nID = 0;
    LSOpDataType nType{};

    std::string ToString() const { return Format("OpData-{0}-{1}", nID, EnumName(nType)); }
};

struct SVerifyLSUpdate : SVerifyData {
    std::string szParam;
    uint32_t nTime = 0;

    std::string ToString() const { return Format("[{0}] {1}", szParam, nTime); }
};

struct SVerifySetPosition : SVerifyData {
    uint32_t nID = 0;
    std::string szMsg;
    KyVector2 pos;

    std::string ToString() const { return Format("SetPosition {0}-{1} [{2}, {3}]", nID, szMsg, pos.x, pos.z); }
};

struct SVerifyCombatState : SVerifyData {
    bool bEnter = false;
    ECombatStateType state{};

    std::string ToString() const { return Format("{0}-{1}", bEnter ? "Enter" : "Exit", EnumName(state)); }
};

struct SVerifyRect : SVerifyData {
    KyVector2 p0;
    KyVector2 p1;
    KyVector2 p2;
    KyVector2 p3;

    // The corners are printed in the order given, so the same rectangle started from another
    // corner gives a different line.
    std::string ToString() const {
        return Format("Rect {0}-{1}-{2}-{3}", p0.ToString(), p1.ToString(), p2.ToString(), p3.ToString());
    }
};

struct SVerifyKyVector : SVerifyData {
    std::string szPrefix;
    KyVector2 data;

    std::string ToString() const { return Format("{0}-{1}", szPrefix, data.ToString()); }
};

struct SVerifyVector3 : SVerifyData {
    std::string szPrefix;
    Vector3 data;

    std::string ToString() const { return Format("{0}-{1}", szPrefix, SixDecimals(data)); }
};

struct SVerifyInt : SVerifyData {
    std::string szPrefix;
    int32_t nData = 0;

    std::string ToString() const { return Format("{0}-{1}", szPrefix, nData); }
};

struct SVerifyNormal : SVerifyData {
    std::string szPrefix;
    Vector3 normal1;
    Vector3 normal2;
    Vector3 normal3;
    Vector3 normal4;

    std::string ToString() const {
        return Format("{0}-{1}-{2}-{3}-{4}", szPrefix, SixDecimals(normal1), SixDecimals(normal2), SixDecimals(normal3),
                      SixDecimals(normal4));
    }
};

struct SVerifyUpdateTime : SVerifyData {
    uint64_t nUpdateTime = 0;

    std::string ToString() const { return Format("UPDATE TIME {0}", nUpdateTime); }
};

struct SVerifyBulletCreate : SVerifyData {
    ObjType nType{};
    ObjComType nComType{};
    KyVector2 pos;
    KyVector2 dir;

    std::string ToString() const {
        return Format("Bullet Create: Type:{0} Com Type:{1} pos:{2} dir:{3}", EnumName(nType), EnumName(nComType),
                      pos.ToString(), dir.ToString());
    }
};

struct SVerifyObjOp : SVerifyData {
    ObjType nType{};
    uint32_t nID = 0;
    bool bAdd = false;

    // With bAdd false the line says Del, which is also what a struct prints whose flag was not
    // set.
    std::string ToString() const {
        return Format("Obj Op:[{0}] Type:{1} ID:{2}", bAdd ? "Add" : "Del", EnumName(nType), nID);
    }
};

}  // namespace VoWorld
