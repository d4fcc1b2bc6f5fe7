/*
 * Reads, writes and carries out the inputs of players, which reach the match grouped into server
 * frames. NewOpData makes an empty input for a type number, and FieldsOf lists its fields, so that
 * messages, record files and text output share one order. Execute hands an input to Player, which
 * limits its values and passes it to the hero's ObjComAI or to the scoring. Since every client has
 * to get the same result, the limits are computed in integers.
 */
#include "match/lock_step/operations.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "base/log.h"
#include "base/packet.h"
#include "base/text/convert.h"
#include "match/dungeon.h"
#include "match/result/scoring.h"
#include "scheme/play/scenes.h"
#include "world/control/ai_component.h"
#include "world/object/obj.h"
#include "world/skill/aim.h"

namespace VoWorld {

namespace {

// The fields of each input, in the order in which messages and record files hold them.
auto FieldsOf(LSOpDataUserMove& op) {
    // std::tie holds references, so whoever fills the tuple fills the input itself.
    return std::tie(op.nUserID, op.nDirX, op.nDirZ);
}
auto FieldsOf(LSOpDataUserStopMove& op) {
    return std::tie(op.nUserID);
}
auto FieldsOf(LSOpDataUserSkill& op) {
    return std::tie(op.nUserID, op.nSkillType, op.nDataX, op.nDataY, op.nDataZ, op.nLongPassTime);
}
auto FieldsOf(LSOpDataUserStopSkill& op) {
    return std::tie(op.nUserID, op.nSkillType);
}
auto FieldsOf(LSOpDataWin& op) {
    return std::tie(op.mWinCamp);
}

// Gives nothing for a number that is no known type. Both readers depend on this, as the number
// comes straight from a message or a file.
std::optional<LSOpData> NewOpData(LSOpDataType type) {
    switch (type) {
        case LSOpDataType::Move:
            return LSOpDataUserMove();
        case LSOpDataType::StopMove:
            return LSOpDataUserStopMove();
        case LSOpDataType::Skill:
            return LSOpDataUserSkill();
        case LSOpDataType::StopSkill:
            return LSOpDataUserStopSkill();
        case LSOpDataType::Win:
            return LSOpDataWin();
        default:
            return {};
    }
}

// The rules multiply speeds and distances by a direction, so a long one would make a hero fast or send a ball out of
// the match, and with a short one the ball would hardly move. One whose length is only a little wrong, as rounding
// makes it, stays as it is, and so does (0, 0), which is no direction.
KyVector2 LimitedDirection(int64_t x, int64_t z) {
    // (600, 700) has the square 850000, between 810000 and 1210000, and stays. (3000, 4000) has
    // the length 5000 and becomes 0.6 and 0.8 of G::UNIT.
    constexpr uint64_t shortest = 900;
    constexpr uint64_t longest = 1100;
    // Unsigned, because two coordinates of -2^31 give 2^63, one more than int64_t can hold. The
    // root below takes a signed number, so the sum is cut to INT64_MAX there.
    const auto square = [&] { return static_cast<uint64_t>(x * x) + static_cast<uint64_t>(z * z); };
    if (square() < shortest * shortest) {
        // Enlarged first, so that the integer root and division keep their precision: (3, 4)
        // becomes 3 and 4 units, and the next step brings it to 0.6 and 0.8. (0, 0) stays 0 and
        // never gets to the division.
        x *= G::UNIT;
        z *= G::UNIT;
    }
    if (const uint64_t squared = square(); squared > longest * longest) {
        const int64_t length = G::Sqrt(static_cast<int64_t>(std::min<uint64_t>(squared, INT64_MAX)));
        x = x * G::UNIT / length;
        z = z * G::UNIT / length;
    }
    return {Low32(x), Low32(z)};
}

// Nothing in the scene is farther away than its diagonal. If that is 500, then 800 becomes 500,
// and -5 becomes 0.
int32_t LimitedDistance(int32_t distance, const SScpScene& scene) {
    const int32_t diagonal = G::Distance({scene.nLeftX, scene.nDownZ}, {scene.nRightX, scene.nUpZ});
    return std::max(0, std::min(distance, diagonal));
}

// Hands each kind of input to the hero, or to the scoring, that it is meant for.
class Player {
public:
    // Used as a visitor: std::visit needs an overload for each kind of input, so a new kind
    // doesn't compile until it has one here.
    explicit Player(Dungeon& match) : m_Match(match) {}

    void operator()(const LSOpDataUserMove& op) const {
        if (ObjComAI* hero = Hero(op.nUserID)) hero->Move(false, LimitedDirection(op.nDirX, op.nDirZ));
    }
    void operator()(const LSOpDataUserStopMove& op) const {
        if (ObjComAI* hero = Hero(op.nUserID)) hero->Move(true, {});
    }
    void operator()(const LSOpDataUserSkill& op) const {
        // X and Z hold the direction, while Y holds the distance and not a height.
        const SkillAim aim{.dir = LimitedDirection(op.nDataX, op.nDataZ),
                           .distance = LimitedDistance(op.nDataY, *m_Match.mSceneScheme),
                           .heldTime = op.nLongPassTime};
        UseSkill(op.nUserID, op.nSkillType, aim, true);
    }
    void operator()(const LSOpDataUserStopSkill& op) const { UseSkill(op.nUserID, op.nSkillType, {}, false); }
    void operator()(const LSOpDataWin& op) const { m_Match.Statistics().CombatOverWithWinCamp(op.mWinCamp); }

private:
    void UseSkill(uint32_t nUserID, uint8_t nSkillType, const SkillAim& aim, bool start) const {
        // Checked before the cast, because the number is whatever the message held and
        // SkillType::Max is also the size of the skill arrays.
        if (nSkillType >= SkillType::Max)
            return Complain("LSOpDataUserSkill::Execute User ID={0} has no skill of type={1}", nUserID, nSkillType);
        if (ObjComAI* hero = Hero(nUserID)) hero->UseSkill(static_cast<SkillType>(nSkillType), aim, start);
    }
    // Null means that the input is skipped; the rest of the frame is still carried out.
    ObjComAI* Hero(uint32_t nUserID) const {
        if (const Obj* hero = m_Match.FindHero(nUserID)) return hero->mComAI;
        Complain("LSOpDataUser::Execute User ID={0} has no hero", nUserID);
        return nullptr;
    }
    // Once for each user, who could otherwise fill the log of everybody in the match.
    template <class... Args>
    void Complain(const char* szFormat, uint32_t nUserID, Args... args) const {
        // insert tells whether the id is new. The set belongs to the match and serves both
        // complaints, so a user reported for a wrong skill type isn't reported again for a missing
        // hero.
        if (m_Match.mReportedUsers.insert(nUserID).second) TRACE::LogError(szFormat, nUserID, args...);
    }

    Dungeon& m_Match;
};

}  // namespace

// The variant has to list its kinds in the order of LSOpDataType, starting at 1, or each input
// would be written and compared under a wrong type.
LSOpDataType mType(const LSOpData& op) {
    return static_cast<LSOpDataType>(op.index() + 1);
}

void Execute(const LSOpData& op, Dungeon& match) {
    std::visit(Player(match), op);
}

// Tells whether a newer input makes a waiting one pointless. Moving and stopping replace each
// other, and so do starting and stopping a skill, but a skill never pushes out a move. A win is
// never replaced.
bool NeedReplace(const LSOpData& waiting, LSOpDataType newer) {
    switch (mType(waiting)) {
        case LSOpDataType::Move:
        case LSOpDataType::StopMove:
            return newer == LSOpDataType::Move || newer == LSOpDataType::StopMove;
        case LSOpDataType::Skill:
        case LSOpDataType::StopSkill:
            return newer == LSOpDataType::Skill || newer == LSOpDataType::StopSkill;
        default:
            return false;
    }
}

std::optional<LSOpData> Import(LSOpDataType type, PacketIn& packet) {
    std::optional<LSOpData> op = NewOpData(type);
    if (!op) return {};
    // The fold goes from left to right and stops at the first field that can't be read; the
    // half-filled input is then dropped.
    const auto read = [&packet](auto&... field) { return (packet.Read(field) && ...); };
    const bool isWhole = std::visit([&read](auto& data) { return std::apply(read, FieldsOf(data)); }, *op);
    return isWhole ? op : std::nullopt;
}

// The first part is the type number, and the others are the fields in the order of FieldsOf. Too
// few parts, or one that is no number, give nothing.
std::optional<LSOpData> InitFromFile(std::span<const std::string_view> parts) {
    size_t next = 0;
    const auto read = [&parts, &next](auto& field) {
        if (next == parts.size()) return false;
        // The number is parsed as the field's own type, and next moves on with each field, so the
        // order of the calls decides which part goes where.
        const auto number = ToNumber<std::remove_reference_t<decltype(field)>>(parts[next++]);
        field = number.value_or(0);
        return number.has_value();
    };
    uint8_t type = 0;
    if (!read(type)) return {};
    std::optional<LSOpData> op = NewOpData(static_cast<LSOpDataType>(type));
    if (!op) return {};
    const auto readAll = [&read](auto&... field) { return (read(field) && ...); };
    const bool isWhole = std::visit([&readAll](auto& data) { return std::apply(readAll, FieldsOf(data)); }, *op);
    return isWhole ? op : std::nullopt;
}

// On failure, type still holds the number of the input that broke the reading, for the caller's
// log. Inputs read before it stay in mDataList, so the caller has to drop the frame. A count of 0
// is valid and gives a frame without inputs.
bool LockStepServerFrame::Import(uint8_t nDataCount, PacketIn& packet, uint8_t& type) {
    for (; nDataCount > 0; --nDataCount) {
        packet.Read(type);
        // The namespace is needed because inside the class the name Import finds the member
        // function.
        const std::optional<LSOpData> op = VoWorld::Import(static_cast<LSOpDataType>(type), packet);
        if (!op) return false;
        mDataList.push_back(*op);
    }
    return true;
}

void LockStepServerFrame::Execute(Dungeon& match) const {
    for (const LSOpData& op : mDataList)
        VoWorld::Execute(op, match);
}

// Writes one line for each frame. If t is the type number of a stopped move, frame 12 with that
// input from user 7 gives 12:[t|7], and without inputs just 12.
void LockStepServerFrame::GetString(std::string& builder) const {
    builder += std::to_string(nID);
    if (!mDataList.empty()) builder += ':';
    for (const LSOpData& op : mDataList) {
        builder += '[' + std::to_string(static_cast<int>(mType(op)));
        const auto write = [&builder](auto... field) { ((builder += '|' + std::to_string(field)), ...); };
        // The input is taken by value because op is const and FieldsOf needs an object that it can
        // refer to as changeable.
        std::visit([&write](auto data) { std::apply(write, FieldsOf(data)); }, op);
        builder += ']';
    }
    builder += '\n';
}

// The same step for a match that keeps its frames in a queue of its own. The frame is moved out
// before pop_front destroys its place, and it is gone after it has been played.
bool ExecuteNextFrame(std::deque<LockStepServerFrame>& frames, Dungeon& match) {
    if (frames.empty()) return false;
    const LockStepServerFrame frame = std::move(frames.front());
    frames.pop_front();
    frame.Execute(match);
    return true;
}

}  // namespace VoWorld
