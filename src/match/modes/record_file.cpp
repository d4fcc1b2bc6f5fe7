#include "match/modes/record_file.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "base/log.h"
#include "base/packet.h"
#include "base/text/convert.h"
#include "base/text/format.h"
#include "match/match_client.h"
#include "match/player_control.h"
#include "platform/files.h"

namespace VoWorld {

namespace {

constexpr std::string_view DASH_IN_NAME = "·";

std::string Replaced(std::string text, std::string_view from, std::string_view to) {
    for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size())
        text.replace(at, from.size(), to);
    return text;
}

// Nothing in a name may look like the end of its field, of the player or of the line.
std::string NameInFile(const std::string& szName) {
    std::string name = Replaced(szName, "-", DASH_IN_NAME);
    name = Replaced(std::move(name), ":", "：");
    name = Replaced(std::move(name), "]", "］");
    return Replaced(std::move(name), "\n", " ");
}

std::string Join(const std::vector<uint32_t>& numbers) {
    std::string text;
    for (const uint32_t number : numbers)
        text += (text.empty() ? "" : ";") + std::to_string(number);
    return text.empty() ? "0" : text;
}

// Reads fields one after another. The first that is missing or wrong makes all of them wrong.
class Fields {
public:
    Fields(std::string_view text, char separator) : m_Parts(Split(text, separator)) {}

    std::string_view Text() {
        if (m_nNext < m_Parts.size()) return m_Parts[m_nNext++];
        m_bGood = false;
        return {};
    }
    template <class T>
    T Number() {
        return Good(ToNumber<T>(Text()));
    }
    std::vector<uint32_t> Numbers() {
        std::vector<uint32_t> numbers;
        for (const std::string_view number : Split(Text(), ';'))
            numbers.push_back(Good(ToNumber<uint32_t>(number)));
        return numbers;
    }
    bool IsGood() const { return m_bGood; }

private:
    template <class T>
    T Good(std::optional<T> value) {
        if (!value) m_bGood = false;
        return value.value_or(T{});
    }

    std::vector<std::string_view> m_Parts;
    size_t m_nNext = 0;
    bool m_bGood = true;
};

// The texts in "[...][...]", without their brackets.
std::vector<std::string_view> InBrackets(std::string_view text) {
    std::vector<std::string_view> pieces = Split(text, ']');
    std::erase(pieces, "");
    for (std::string_view& piece : pieces)
        piece.remove_prefix(1);
    return pieces;
}

std::optional<SCRHero> ReadHero(std::string_view text) {
    Fields fields(text, '-');
    SCRHero hero;
    hero.nUserID = fields.Number<uint32_t>();
    fields.Text();  // the hero's id stands among his words
    hero.szName = Replaced(std::string(fields.Text()), DASH_IN_NAME, "-");
    hero.nHeadID = fields.Number<uint32_t>();
    hero.nCamp = fields.Number<uint32_t>();
    hero.bAI = fields.Number<bool>();
    hero.nAIID = fields.Number<uint32_t>();
    hero.bLocal = fields.Number<bool>();
    hero.HeroInfo = fields.Numbers();
    hero.ChipInfo = fields.Numbers();
    if (!fields.IsGood() || hero.HeroInfo.size() != HeroPubProp::Max) return {};
    hero.nHeroID = hero.HeroInfo[HeroPubProp::ID];
    return hero;
}

std::optional<SCRDungeon> ReadDungeon(std::string_view line) {
    Fields fields(line, ':');
    SCRDungeon dungeon;
    dungeon.nPlayModel = static_cast<PlayModel>(fields.Number<uint8_t>());
    dungeon.nVersusType = static_cast<VersusType>(fields.Number<uint8_t>());
    dungeon.nGamePlayID = fields.Number<uint32_t>();
    dungeon.nSceneID = fields.Number<uint32_t>();
    dungeon.nServerFPS = fields.Number<uint32_t>();
    dungeon.nClientFPS = fields.Number<uint32_t>();
    for (const std::string_view text : InBrackets(fields.Text())) {
        std::optional<SCRHero> hero = ReadHero(text);
        if (!hero) return {};
        dungeon.heros.push_back(std::move(*hero));
    }
    return fields.IsGood() && !dungeon.heros.empty() ? std::optional(std::move(dungeon)) : std::nullopt;
}

std::optional<LockStepServerFrame> ReadFrame(std::string_view line) {
    const std::vector<std::string_view> parts = Split(line, ':');
    const auto id = ToNumber<uint32_t>(parts[0]);
    if (!id) return {};
    LockStepServerFrame frame{*id, {}};
    if (parts.size() == 1) return frame;
    for (const std::string_view text : InBrackets(parts[1])) {
        const std::optional<LSOpData> op = InitFromFile(Split(text, '|'));
        if (!op) return {};
        frame.mDataList.push_back(*op);
    }
    return frame;
}

// A record in which nobody is local is watched from the first player's side.
size_t FindLocal(const std::vector<SCRHero>& heroes) {
    const auto local = std::ranges::find(heroes, true, &SCRHero::bLocal);
    return local == heroes.end() ? 0 : static_cast<size_t>(local - heroes.begin());
}

void HandOver(SCRDungeon dungeon) {
    ClientMatch::Instance().SetLS(dungeon.nServerFPS, dungeon.nClientFPS, false);
    const size_t local = FindLocal(dungeon.heros);
    PlayerControl::Instance().SetLocalUserID(dungeon.heros[local].nUserID, false, false, false);
    std::vector<std::shared_ptr<SMatchHero>> players;
    for (SCRHero& hero : dungeon.heros) {
        auto player = std::make_shared<SMatchHero>();
        player->nUserID = hero.nUserID;
        std::ranges::copy(hero.HeroInfo, player->HeroInfo.begin());
        player->szName = std::move(hero.szName);
        player->nHeadID = hero.nHeadID;
        player->nCamp = hero.nCamp;
        player->nProgress = players.size() == local ? 0 : 100;
        player->bIsReady = true;
        player->bAI = hero.bAI;
        player->nAIID = hero.nAIID;
        player->ChipAry = std::move(hero.ChipInfo);
        players.push_back(std::move(player));
    }
    ClientMatch::Instance().SetHeroList(std::move(players));
}

}  // namespace

std::string SCRHero::ToString() const {
    return Format("[{0}-{1}-{2}-{3}-{4}-{5}-{6}-{7}-{8}-{9}]", nUserID, nHeroID, NameInFile(szName), nHeadID, nCamp,
                  bAI, nAIID, bLocal, Join(HeroInfo), Join(ChipInfo));
}

void SCRDungeon::GetString(std::string& builder) const {
    builder +=
        Format("{0}:{1}:{2}:{3}:{4}:{5}:", nPlayModel, nVersusType, nGamePlayID, nSceneID, nServerFPS, nClientFPS);
    for (const SCRHero& hero : heros)
        builder += hero.ToString();
    builder += '\n';
}

std::string CombatRecordPath(uint64_t nDungeonID) {
    return Format("{0}/{1}.cr", PersistentFolder(), nDungeonID);
}

bool SaveCombatRecord(uint64_t nDungeonID, SCRDungeon dungeon, std::span<const uint8_t> frames) {
    const uint32_t user = ClientLogin::Instance().mUserID;
    if (std::ranges::find(dungeon.heros, user, &SCRHero::nUserID) != dungeon.heros.end())
        for (SCRHero& hero : dungeon.heros)
            hero.bLocal = hero.nUserID == user;

    std::string text;
    dungeon.GetString(text);
    PacketIn packet(frames);
    while (!packet.IsReadDone()) {
        LockStepServerFrame frame;
        uint8_t count = 0;
        if (!packet.Read(frame.nID) || !packet.Read(count)) {
            TRACE::LogError("LockStepMgr::SaveCombatVideo the last frame is cut off");
            return false;
        }
        uint8_t type = 0;
        if (!frame.Import(count, packet, type)) {
            TRACE::LogError("LockStepMgr::SaveCombatVideo Data Type Error, nOpType={0}", type);
            return false;
        }
        frame.GetString(text);
    }
    return WriteFileAside(CombatRecordPath(nDungeonID), text);
}

std::optional<SDungeonReplayInit> GetDungeonReplayInit(std::string_view record) {
    std::vector<std::string_view> lines = Split(record, '\n');
    std::optional<SCRDungeon> dungeon = ReadDungeon(lines[0]);
    if (!dungeon) {
        TRACE::LogError("Verify::GetDungeonReplayInit the first line can't be read");
        return {};
    }
    SDungeonReplayInit init;
    init.nPlayModel = dungeon->nPlayModel;
    init.nVersusType = dungeon->nVersusType;
    init.nGamePlayID = dungeon->nGamePlayID;
    init.nSceneID = dungeon->nSceneID;
    init.nSeed = dungeon->nSceneID;
    // What stands behind the last line end is a line that was cut off.
    for (size_t i = 1; i + 1 < lines.size(); ++i) {
        if (lines[i].empty()) continue;
        std::optional<LockStepServerFrame> frame = ReadFrame(lines[i]);
        if (!frame) {
            TRACE::LogError("Verify::GetDungeonReplayInit line {0} can't be read: {1}", i + 1, lines[i]);
            return {};
        }
        init.frameList.push_back(std::move(*frame));
    }
    HandOver(std::move(*dungeon));
    return init;
}

}  // namespace VoWorld
