// Records a three-a-side match of a person and two computer heroes a side, for ./play and the tests:
//
//     cmake --build build/release --target record
//
// It fails when the match makes no sense (see sense_watch.h), or when too little happens in it to be worth a record.

#include <algorithm>
#include <array>
#include <cstdio>

#include "game_folder.h"
#include "match/modes/record_file.h"
#include "match/modes/replay.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "match/result/scoring.h"
#include "platform/files.h"
#include "support/match_services.h"
#include "support/recorded_match.h"
#include "world/ball/ball.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"

using namespace VoWorld;

namespace {

// Runs a match as a replay whose frames are made while it plays. In each round of the loop in
// Record the people's Gamers may press controls, what they send reaches Server through the network
// hook and becomes input in the open frame, and that frame goes into the record and the match's
// list before time moves on. The two people share the one PlayerControl, so a Gamer takes it over
// before he acts, and Server reads the sender from it. Watchers count the events, and main tries
// seeds until a record meets the minimums.
SCRHero Computer(SCRHero player) {
    player.bAI = true;
    return player;
}

// One hero in each camp, Anna and Edda, is left without bAI, and Record makes Gamers for just
// these two. The frame length of 64 ms comes back in Record as 600000 / 64 and as 0.064 seconds,
// so the three must change together.
const SCRDungeon threeASide{
    .nPlayModel = PlayModel::Quick,
    .nVersusType = VersusType::_3VS3,
    .nGamePlayID = 3,
    .nSceneID = 1,
    .nFrameLength = 64,
    .nTickLength = 16,
    .heros = {RecordedPlayer(1, "Anna", 1, ObjCamp::Camp1), Computer(RecordedPlayer(2, "Ben", 4, ObjCamp::Camp1)),
              Computer(RecordedPlayer(3, "Cleo", 6, ObjCamp::Camp1)),
              Computer(RecordedPlayer(4, "Dario", 2, ObjCamp::Camp2)), RecordedPlayer(5, "Edda", 3, ObjCamp::Camp2),
              Computer(RecordedPlayer(6, "Finn", 5, ObjCamp::Camp2))},
};

// Gathers what the players' clients send into frames, as the battle server does.
class Server {
public:
    void OnMessage(const SentMessage& message) {
        const LSOpDataType type = InputOf(message.id);
        if (type == LSOpDataType::None) return;
        // Only the sender is missing in the message.
        PacketOut input;
        // The id has to come first, because Import reads sender and input as one packet. It is
        // right only while the sender is still the local user, so messages must be handled at once
        // and not be queued.
        input.Write(PlayerControl::Instance().mLocalID);
        input.WriteBuffer(message.body);
        PacketIn packet(input.mBuffer);
        mFrame.mDataList.push_back(Import(type, packet).value());
    }

    // Record replaces this frame before the people act and moves it away afterwards. Input that
    // arrives outside that span is dropped with the next replacement.
    LockStepServerFrame mFrame;

private:
    static LSOpDataType InputOf(MSGID id) {
        switch (id) {
            case MSGID::Clt_B_ObjMove:
                return LSOpDataType::Move;
            case MSGID::Clt_B_StopMove:
                return LSOpDataType::StopMove;
            case MSGID::Clt_B_ObjSkill:
                return LSOpDataType::Skill;
            case MSGID::Clt_B_StopSkill:
                return LSOpDataType::StopSkill;
            default:
                return LSOpDataType::None;
        }
    }
};

// Somebody at the controls, who sees the pitch and presses what is on the screen.
class Gamer {
public:
    // A Gamer is made anew for each turn, as building him points the shared control and the
    // match's mLocal at his player. One that is kept while another is built would press for the
    // wrong hero.
    Gamer(Dungeon& match, const SCRHero& player, MT19937& chance)
        : m_Match(match), m_Hero(*match.mObjManager->Get(player.nUserID)), m_Chance(chance) {
        m_Control.SetLocalUserID(player.nUserID, true, false, false);
        match.mLocal = {.mLocalID = player.nUserID,
                        .mControlObj = match.mObjManager->Get(player.nUserID),
                        .mLocalCamp = player.nCamp,
                        .mLocalTeam = TeamOfCamp(player.nCamp)};
    }

    void Play() {
        if (m_Control.IsDeath()) return;
        if (m_Hero.mComProp->HasFlag(ObjFlagID::DogControl))
            Use(SkillType::ActorSkill);  // he calls his dog back at once
        else if (m_Control.HoldBoll())
            Attack();
        else if (!Fight())
            GoTo(Place());
    }

private:
    // Runs for the goal and shoots from near it. When an enemy comes close he passes, or uses what his hero has.
    void Attack() {
        // Each successful press ends the turn, and a refused one falls through to the next choice,
        // with running as the last. The distance is tested before the draw, so a far shot uses up
        // no random number; reordering the conditions changes the match that a seed gives.
        const KyVector2 goal = Goal(true);
        const bool isPressed = NearestEnemy() < 2000;
        if (G::Distance(Here(), goal) < 9000 && Sometimes(3) && ShootAt(goal + KyVector2{0, Any(1500)})) return;
        if (isPressed && Sometimes(4) && Use(SkillType::Shoot)) return;
        if (isPressed && Use(SkillType::ActorSkill)) return;
        GoTo(goal + KyVector2{0, Any(4000)});
    }

    // Goes through the skills in a fixed order and presses at most one. A type without range info
    // or out of reach is skipped without a draw. On true Play gives no order to move in this turn.
    bool Fight() {
        const int32_t distance = NearestEnemy();
        for (const SkillType type : {SkillType::Ultimate, SkillType::ActorSkill, SkillType::Attack}) {
            const SSkillRangeInfo* range = m_Control.GetSkillRangeInfo(type);
            if (range && distance < range->nAIRange && Sometimes(2) && Use(type)) return true;
        }
        return false;
    }

    // The nearest of his side goes for the ball. The others stay between it and the goal that matters now.
    KyVector2 Place() const {
        const ObjComBall& ball = *m_Match.mObjManager->mBallList[0]->mComBall;
        const KyVector2 place = ball.mOwner->mComBase->mPosition;
        const auto side = Heroes(false, place);
        // His rank is his index among the living of his side, sorted by distance to the ball. If
        // he were not in the list, find would give its end and the rank would be the list's size.
        const auto rank = static_cast<int32_t>(std::ranges::find(side, &m_Hero) - side.begin());
        if (rank == 0) return place;
        // Only a ball held by his own side draws the others towards the enemy's goal. A loose ball
        // counts like one the enemy holds, and they cover their own.
        const KyVector2 goal = Goal(ball.mHolder && !ball.mHolder->IsEnemy(m_Hero));
        // With 12000 between ball and goal, rank 1 gets 12000 / 2 = 6000 and rank 2 gets 12000 / 3
        // = 4000. The sideways 3000 below then keeps the two apart.
        const KyVector2 between = place + G::GetDir(place, goal) * (G::Distance(place, goal) / (rank + 1));
        return between + KyVector2{0, rank == 1 ? 3000 : -3000};
    }

    bool Use(SkillType type) { return m_Control.Skill(type, m_Control.GetSkillDir(type, true) / G::UNIT, 0.1F); }
    bool ShootAt(KyVector2 place) {
        Vector3 aim = G::JV2V(G::GetDir(Here(), place));
        // Here y is not a height: it carries the distance to the place along with the direction,
        // so the vector must not be normalised on its way to Skill.
        aim.y = G::Int2Float(G::Distance(Here(), place));
        return m_Control.Skill(SkillType::Shoot, aim, 0.1F);
    }
    void GoTo(KyVector2 place) {
        // Close enough counts as there; without this margin he would keep overshooting the place
        // and turning back.
        if (G::Distance(Here(), place) < 300)
            m_Control.StopMove();
        else
            m_Control.Move(G::JV2V(G::GetDir(Here(), place)) * static_cast<float>(m_Control.mDir()));
    }

    KyVector2 Here() const { return m_Hero.mComBase->mPosition; }
    KyVector2 Goal(bool isTheirs) const {
        return m_Match.mGroundManager->GetGoal(m_Hero.mComCamp->mCamp, Here(), isTheirs)->mPosition;
    }
    // Those of one side who are up, the nearest first.
    std::vector<const Obj*> Heroes(bool isEnemy, KyVector2 place) const {
        std::vector<const Obj*> heroes;
        for (const Obj* obj : *m_Match.mObjManager)
            if (m_Match.FindHero(obj->mID) && obj->mComProp->IsAlive() && obj->IsEnemy(m_Hero) == isEnemy)
                heroes.push_back(obj);
        // Stable, so that two at the same distance keep the order of the object list and the ranks
        // don't hang on how the library sorts.
        std::ranges::stable_sort(heroes, {},
                                 [place](const Obj* hero) { return G::Distance(hero->mComBase->mPosition, place); });
        return heroes;
    }
    int32_t NearestEnemy() const {
        const auto enemies = Heroes(true, Here());
        // With no enemy up the largest distance makes the "closer than" tests fail, so he neither
        // feels pressed nor fights.
        return enemies.empty() ? INT32_MAX : G::Distance(enemies[0]->mComBase->mPosition, Here());
    }
    int32_t Any(int32_t limit) { return m_Chance.Range(-limit, limit); }
    bool Sometimes(int32_t of) { return m_Chance.Range(1, of) == 1; }

    const Dungeon& m_Match;
    const Obj& m_Hero;
    MT19937& m_Chance;
    PlayerControl& m_Control = PlayerControl::Instance();
};

// What makes a match worth a record, and how much of it there must be.
struct Wanted {
    const char* szWhat;
    VoEventID nEventID;
    VoEventType nSrcType;
    int least;
    int count = 0;
};
using WantedList = std::array<Wanted, 7>;
// Record counts in a copy, so each seed starts from zero. The array's size must follow the
// entries: one too many doesn't compile, and one too few leaves an entry with a null szWhat for
// printf.
constexpr WantedList wanted{{
    {"goals", VoEventID::Obj, VoEventType::BallShot, 5},
    {"celebrations", VoEventID::Combat, VoEventType::CombatCelebrate, 5},
    {"kick-offs", VoEventID::Combat, VoEventType::CombatStartCD, 5},
    {"balls picked up", VoEventID::Obj, VoEventType::ObjPickUpBall, 20},
    {"hits by skills", VoEventID::Obj, VoEventType::ObjSkillDamage, 50},
    {"heroes knocked out", VoEventID::Obj, VoEventType::ObjDeath, 5},
    {"buffs", VoEventID::ObjView, VoEventType::OnAddBuff, 50},
}};

// The record of a match whose frames are made while it runs; empty when it isn't worth one.
std::string Record(uint64_t nSeed) {
    MatchServices services;
    WantedList found = wanted;
    const auto count = [&found](const FireInfo& event) {
        for (Wanted& each : found)
            if (event.key.nEventID == each.nEventID && event.key.nSrcType == each.nSrcType) ++each.count;
    };
    std::string record;
    threeASide.GetString(record);
    // The added "0\n" is only for creating the replay and stays out of the record. The list is
    // cleared next, so the match plays just the frames pushed in the loop.
    DungeonManager::Instance().CreateDungeonReplay(record + "0\n");
    auto& match = static_cast<DungeonReplay&>(*DungeonManager::Instance().mCurDungeon);
    match.mLSFrameList.clear();
    match.mEventEngine->mWatcher = count;
    EventEngine::Instance().mWatcher = count;
    Server server;
    services.mNetwork.Open(NetClientID::Combat);
    services.mNetwork.mOnSent = [&server](const SentMessage& message) { server.OnMessage(message); };
    MT19937 chance;
    chance.Seed(nSeed);
    services.StartLoad();
    services.Reaches(DungeonStatusID::Combat_Replay);

    // This is frame 9375. A match still running then is given up, and the empty result sends main
    // to the next seed.
    constexpr uint32_t tenMinutes = 600000 / 64;
    for (uint32_t frame = 1; match.mCurStatus->mID() != DungeonStatusID::CombatEnd; ++frame) {
        if (frame == tenMinutes) return {};
        server.mFrame = {frame, {}};
        // The Gamers overwrite mLocal. It is put back before the match runs on, so the frames are
        // played for the same onlooker whoever pressed something.
        const LocalPlayer watcher = match.mLocal;
        const bool isPlaying = match.mObjManager->mUpdateType == ObjUpdateType::All;
        for (const SCRHero& player : threeASide.heros) {
            // Anna, id 1, acts in frames 4, 9, 14 and Edda, id 5, in frames 5, 10, 15: each has a
            // turn every 320 ms, and never both in one frame.
            const bool isReady = (frame + player.nUserID) % 5 == 0;  // people take their time
            if (isPlaying && isReady && !player.bAI) Gamer(match, player, chance).Play();
        }
        match.mLocal = watcher;
        // The text must be taken before the move empties the frame, and the frame must be in the
        // list before Frame plays it. A round without input adds a frame too.
        server.mFrame.GetString(record);
        match.mLSFrameList.push_back(std::move(server.mFrame));
        services.Frame(0.064);
    }
    EventEngine::Instance().mWatcher = nullptr;
    const auto& score = match.Statistics().mScore;
    std::printf("%d : %d", score[TeamType::Home], score[TeamType::Away]);
    // Rejected matches that reach their end are printed as well, so the output shows which count
    // fell short.
    for (const Wanted& each : found)
        std::printf(", %d %s", each.count, each.szWhat);
    std::printf(", %zu bullets\n", services.Count("CreateBullet"));
    // One shortfall is enough to reject: 4 goals against a least of 5 fail the match, whatever the
    // other counts are.
    const bool isGood = std::ranges::all_of(found, [](const Wanted& each) { return each.count >= each.least; });
    return isGood && services.Count("CreateBullet") > 20 ? record : std::string();
}

}  // namespace

int main(int argc, char** argv) {
    // The order of the seeds is fixed and the first good match is kept. A record that can't be
    // written ends the run with 1 instead of trying another seed.
    for (uint64_t nSeed = 1; nSeed <= 100; ++nSeed) {
        const std::string record = Record(nSeed);
        if (!record.empty()) return WriteFileAside(argc > 1 ? argv[1] : RecordedMatch(), record) ? 0 : 1;
    }
    std::fprintf(stderr, "In no match there is enough to see.\n");
    return 1;
}
