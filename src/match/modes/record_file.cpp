/*
 * Turns a match into a text record and back into a replay. SaveCombatRecord writes the match and
 * its players as the first line, then decodes the server's bytes frame by frame, adds a line for
 * each, and writes the file only after the last frame. GetDungeonReplayInit goes the other way.
 * Any fault in a line is thrown as BadLine and caught there, and HandOver sets the shared match
 * state only once the whole record has been read. The separators are nested: ':' between the
 * fields of a line, ']' after a player, '-' between his fields, ';' between the numbers of a list.
 */
#include "match/modes/record_file.h"

#include <algorithm>
#include <limits>
#include <memory>
#include <stdexcept>
#include <utility>

#include "base/log.h"
#include "base/packet.h"
#include "base/text/convert.h"
#include "base/text/format.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "platform/files.h"
#include "scheme/display/appearance.h"
#include "scheme/lobby/items.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"

namespace VoWorld {

namespace {

// Stands in a record for each '-' of a name, because '-' ends a field of the player. "A-B" is
// written as "A·B", and ReadHero makes it "A-B" again. A name that already held "·" comes back
// with '-' too.
constexpr std::string_view DASH_IN_NAME = "·";
// ReadDungeon accepts a frame length of 1000 and refuses 1001.
constexpr uint32_t LONGEST_FRAME = 1000;  // milliseconds; each line of a record is played for that long

std::string Replaced(std::string text, std::string_view from, std::string_view to) {
    // The search goes on behind the inserted text, so a replacement that contains the searched
    // text isn't found again. The searched text must not be empty: it would be found at every
    // position and the loop would not end.
    for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size())
        text.replace(at, from.size(), to);
    return text;
}

// Nothing in a name may look like the end of its field, of the player or of the line.
std::string NameInFile(const std::string& szName) {
    // Only the dash is turned back on reading. The wide colon and bracket, and the space for a
    // line feed, stay in the name that the replay shows.
    std::string name = Replaced(szName, "-", DASH_IN_NAME);
    name = Replaced(std::move(name), ":", "：");
    name = Replaced(std::move(name), "]", "］");
    return Replaced(std::move(name), "\n", " ");
}

// Gives "3;5" for the numbers 3 and 5. An empty list is written as "0", so that the field is not
// empty, and Fields::Numbers reads it back as a list with the single number 0.
std::string Join(const std::vector<uint32_t>& numbers) {
    std::string text;
    for (const uint32_t number : numbers)
        text += (text.empty() ? "" : ";") + std::to_string(number);
    return text.empty() ? "0" : text;
}

// Why the line that is being read is refused. It never quotes the file, whose text isn't fit for a terminal or the log.
class BadLine : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Reads fields one after another. One that is missing or wrong throws BadLine, which calls it by szName.
class Fields {
public:
    // The parts are views into the text, which must outlive this object and the views that Text
    // returns.
    Fields(std::string_view text, char separator) : m_Parts(Split(text, separator)) {}

    // Each call uses up one field, so the order of the calls is the order of the fields in the
    // file. An empty field counts as present. Fields after the last one asked for go unnoticed.
    std::string_view Text(const char* szName) {
        if (m_nNext == m_Parts.size()) throw BadLine(Format("the {0} is missing", szName));
        return m_Parts[m_nNext++];
    }
    template <class T>
    T Number(const char* szName) {
        return Parse<T>(Text(szName), szName);
    }
    // One bad number refuses the whole list, under the name of the list.
    std::vector<uint32_t> Numbers(const char* szName) {
        std::vector<uint32_t> numbers;
        for (const std::string_view number : Split(Text(szName), ';'))
            numbers.push_back(Parse<uint32_t>(number, szName));
        return numbers;
    }

private:
    template <class T>
    static T Parse(std::string_view text, const char* szName) {
        if (const std::optional<T> value = ToNumber<T>(text)) return *value;
        // The plus in the second message turns the limit of a uint8_t into an int, so that Format
        // gets the number 255 and not a character type.
        if constexpr (std::is_same_v<T, bool>)
            throw BadLine(Format("expected True or False for the {0}", szName));
        else
            throw BadLine(
                Format("expected a number from 0 to {0} for the {1}", +std::numeric_limits<T>::max(), szName));
    }

    std::vector<std::string_view> m_Parts;
    size_t m_nNext = 0;
};

// The texts in "[...][...]", without their brackets.
std::vector<std::string_view> InBrackets(std::string_view text) {
    // "[a][b]" is split into "[a", "[b" and an empty piece after the last bracket. The empty
    // pieces must go before the loop, because remove_prefix on an empty view is undefined. The
    // loop drops the first character of each piece without looking at it.
    std::vector<std::string_view> pieces = Split(text, ']');
    std::erase(pieces, "");
    for (std::string_view& piece : pieces)
        piece.remove_prefix(1);
    return pieces;
}

// Takes the fields in the order in which SCRHero::ToString writes them. A change to one needs the
// same change in the other, and records already written would no longer fit.
SCRHero ReadHero(std::string_view text) {
    Fields fields(text, '-');
    SCRHero hero;
    hero.nUserID = fields.Number<uint32_t>("user id");
    fields.Text("hero id");  // the one in HeroInfo counts
    hero.szName = Replaced(std::string(fields.Text("name")), DASH_IN_NAME, "-");
    hero.nHeadID = fields.Number<uint32_t>("head id");
    hero.nCamp = fields.Number<uint32_t>("camp");
    hero.bAI = fields.Number<bool>("AI flag");
    hero.nAIID = fields.Number<uint32_t>("AI id");
    hero.bLocal = fields.Number<bool>("local flag");
    hero.HeroInfo = fields.Numbers("hero info");
    hero.ChipInfo = fields.Numbers("chip list");
    // The size must be exact: the next step indexes the list, and HandOver copies all of it into
    // the player's HeroInfo without checking the length there.
    if (hero.HeroInfo.size() != HeroPubProp::Max)
        throw BadLine(Format("the hero info has {0} numbers, not {1}", hero.HeroInfo.size(), HeroPubProp::Max));
    hero.nHeroID = hero.HeroInfo[HeroPubProp::ID];
    return hero;
}

// A match goes on without a hero that it can't make, and without all after him, and would still report a winner.
void CheckHeroCanBeMade(const SCRHero& hero, const std::vector<SCRHero>& earlier) {
    // SaveCombatRecord and FindLocal tell players apart by user id or position, so an id must be
    // present and unique among the players read so far.
    if (hero.nUserID == 0) throw BadLine("the user id is 0");
    if (std::ranges::find(earlier, hero.nUserID, &SCRHero::nUserID) != earlier.end())
        throw BadLine(Format("an earlier player has the user id {0} too", hero.nUserID));
    if (hero.nCamp != ObjCamp::Camp1 && hero.nCamp != ObjCamp::Camp2)
        throw BadLine(Format("the camp is {0}, not 1 or 2", hero.nCamp));
    const SScpRole* role = Scp<SchemeRole>().Get(hero.nHeroID);
    if (!role) throw BadLine(Format("the game has no hero {0}", hero.nHeroID));
    // 0 stands for the role's default skin. Either way the id is that of an item, and the item
    // names the skin, so both tables have to know it.
    const uint32_t nChosenID = hero.HeroInfo[HeroPubProp::Skin];
    const uint32_t nItemID = nChosenID != 0 ? nChosenID : role->nDefaultSkinItemID;
    const SScpItem* item = Scp<SchemeItem>().Get(nItemID);
    if (!item || !Scp<SchemeHeroSkin>().Get(item->nSkinID()))
        throw BadLine(Format("the game has no skin {0} for hero {1}", nItemID, hero.nHeroID));
}

// Reads six numbers and then the list of players, which is a single field because NameInFile lets
// no ':' into a name. The ids are looked up here, so that an unknown one is refused before the
// replay starts.
SCRDungeon ReadDungeon(std::string_view line) {
    Fields fields(line, ':');
    SCRDungeon dungeon;
    dungeon.nPlayModel = static_cast<PlayModel>(fields.Number<uint8_t>("play model"));
    dungeon.nVersusType = static_cast<VersusType>(fields.Number<uint8_t>("versus type"));
    dungeon.nGamePlayID = fields.Number<uint32_t>("game play id");
    dungeon.nSceneID = fields.Number<uint32_t>("scene id");
    dungeon.nFrameLength = fields.Number<uint32_t>("frame length");
    dungeon.nTickLength = fields.Number<uint32_t>("tick length");
    if (!Scp<SchemeDungeon>().Get(dungeon.nGamePlayID))
        throw BadLine(Format("the game has no game play {0}", dungeon.nGamePlayID));
    if (!Scp<SchemeScene>().Get(dungeon.nSceneID)) throw BadLine(Format("the game has no scene {0}", dungeon.nSceneID));
    if (dungeon.nFrameLength > LONGEST_FRAME)
        throw BadLine(Format("a frame of {0} ms is longer than a second", dungeon.nFrameLength));
    for (const std::string_view text : InBrackets(fields.Text("list of players"))) {
        // Adds the player's place to the reason. With one player accepted, a fault in the next
        // reads "player 2: the camp is 3, not 1 or 2".
        try {
            SCRHero hero = ReadHero(text);
            CheckHeroCanBeMade(hero, dungeon.heros);
            dungeon.heros.push_back(std::move(hero));
        } catch (const BadLine& error) {
            throw BadLine(Format("player {0}: {1}", dungeon.heros.size() + 1, error.what()));
        }
    }
    if (dungeon.heros.empty()) throw BadLine("there are no players");
    return dungeon;
}

LockStepServerFrame ReadFrame(std::string_view line) {
    Fields fields(line, ':');
    LockStepServerFrame frame{fields.Number<uint32_t>("frame id"), {}};
    // A line that is only an id, such as "12", is a frame without inputs. Without this return, the
    // missing list would be reported as a fault.
    if (line.find(':') == line.npos) return frame;
    for (const std::string_view text : InBrackets(fields.Text("list of inputs"))) {
        const std::optional<LSOpData> op = InitFromFile(Split(text, '|'));
        if (!op)
            throw BadLine(
                Format("input {0} has an unknown type, or a missing or wrong field", frame.mDataList.size() + 1));
        frame.mDataList.push_back(*op);
    }
    return frame;
}

// Of several local players the last one counts. A record without any is watched from the first player's side.
size_t FindLocal(const std::vector<SCRHero>& heroes) {
    size_t local = 0;
    for (size_t i = 0; i < heroes.size(); ++i)
        if (heroes[i].bLocal) local = i;
    return local;
}

// Needs at least one player, because it looks up the local one by index. ReadDungeon refuses a
// record without players.
void HandOver(SCRDungeon dungeon) {
    ClientMatch::Instance().SetLS(dungeon.nFrameLength, dungeon.nTickLength, false);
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
        // The player is not in the list yet, so the size of the list is his index. The local
        // player starts at 0 percent and the others count as loaded.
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

// The name is the only free text here. The other fields are unsigned numbers, flags and lists
// joined by ';', so none of them brings a '-' of its own.
std::string SCRHero::ToString() const {
    return Format("[{0}-{1}-{2}-{3}-{4}-{5}-{6}-{7}-{8}-{9}]", nUserID, nHeroID, NameInFile(szName), nHeadID, nCamp,
                  bAI, nAIID, bLocal, Join(HeroInfo), Join(ChipInfo));
}

// Appends to the builder. The line feed at the end matters to the reader, which drops a last line
// that has none.
void SCRDungeon::GetString(std::string& builder) const {
    builder +=
        Format("{0}:{1}:{2}:{3}:{4}:{5}:", nPlayModel, nVersusType, nGamePlayID, nSceneID, nFrameLength, nTickLength);
    for (const SCRHero& hero : heros)
        builder += hero.ToString();
    builder += '\n';
}

std::string CombatRecordPath(uint64_t nDungeonID) {
    return Format("{0}/{1}.cr", PersistentFolder(), nDungeonID);
}

bool SaveCombatRecord(uint64_t nDungeonID, SCRDungeon dungeon, std::span<const uint8_t> frames,
                      std::string_view szCaller) {
    const uint32_t user = ClientLogin::Instance().mUserID;
    // The flags are set anew only if the logged-in user played in this match. For someone else's
    // match they stay as the caller gave them.
    if (std::ranges::find(dungeon.heros, user, &SCRHero::nUserID) != dungeon.heros.end())
        for (SCRHero& hero : dungeon.heros)
            hero.bLocal = hero.nUserID == user;

    std::string text;
    dungeon.GetString(text);
    PacketIn packet(frames);
    // The body runs before the test, so empty bytes fail at the first Read and are not saved as a
    // record without frames.
    do {
        LockStepServerFrame frame;
        uint8_t count = 0;
        if (!packet.Read(frame.nID, count)) {
            TRACE::LogError("{0} a frame is missing or cut off", szCaller);
            return false;
        }
        uint8_t type = 0;
        if (!frame.Import(count, packet, type)) {
            TRACE::LogError("{0} Data Type Error, nOpType={1}", szCaller, type);
            return false;
        }
        frame.GetString(text);
    } while (!packet.IsReadDone());
    if (WriteFileAside(CombatRecordPath(nDungeonID), text)) return true;
    TRACE::LogError("{0} {1}.cr can't be written", szCaller, nDungeonID);
    return false;
}

std::optional<SDungeonReplayInit> GetDungeonReplayInit(std::string_view record, std::string* failure) {
    // A record of three whole lines splits into four pieces, the last one empty. The loop below
    // stops before the last piece, whether that is empty or a line that was cut off.
    const std::vector<std::string_view> lines = Split(record, '\n');
    SCRDungeon dungeon;
    SDungeonReplayInit init;
    size_t index = 0;
    try {
        dungeon = ReadDungeon(lines[0]);
        // Text after the last line feed is a line that was cut off, and is left out.
        for (index = 1; index + 1 < lines.size(); ++index)
            if (!lines[index].empty()) init.frameList.push_back(ReadFrame(lines[index]));
        if (init.frameList.empty()) throw BadLine("there are no frames");
    } catch (const BadLine& error) {
        const std::string reason = Format("line {0}: {1}", index + 1, error.what());
        TRACE::LogError("Verify::GetDungeonReplayInit the record can't be read, {0}", reason);
        if (failure) *failure = reason;
        return {};
    }
    init.nPlayModel = dungeon.nPlayModel;
    init.nVersusType = dungeon.nVersusType;
    init.nGamePlayID = dungeon.nGamePlayID;
    init.nSceneID = dungeon.nSceneID;
    // The header has no field for a seed, so the scene id serves as one.
    init.nSeed = dungeon.nSceneID;
    // Comes last, because it moves the players out of dungeon and changes the shared match state.
    HandOver(std::move(dungeon));
    return init;
}

}  // namespace VoWorld
