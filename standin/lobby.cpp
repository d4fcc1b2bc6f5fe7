/*
 * Leads users from login through the search for a match into a Battle, and passes messages to
 * whoever handles them. Receive gives those of battle links to the battles, and others to the user
 * who owns the link or, if there is none, to the login handlers. Requests gather in m_seekers
 * until one kind has enough or Update finds the oldest has waited too long; StartBattle then turns
 * them into a Battle. Update must run regularly, for it applies the time limits. Seekers and
 * battles point to entries of m_users, so these must stay where they are.
 */
#include "standin/lobby.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "base/math/digest.h"
#include "base/text/format.h"
#include "platform/secrets.h"

namespace StandIn {

namespace {

constexpr uint8_t loggedInElsewhere = 2;  // a type of Clt_A_Logout

bool IsName(const U8String& text) {
    // As unsigned char, the bytes of UTF-8 letters beyond ASCII are 0x80 and above and pass; as
    // signed ones they would be negative, and so less than a space.
    const auto isControl = [](unsigned char c) { return c < ' ' || c == 0x7f; };
    return !text.empty() && text.size() <= Lobby::LONGEST_NAME && std::ranges::none_of(text, isControl);
}

// A side has one to three players, so a match has 2, 4 or 6 seats and never none.
bool IsPlayable(const MatchKind& kind) {
    return kind.nPlayModel >= 1 && kind.nPlayModel <= 4 && kind.nVersusType >= 1 && kind.nVersusType <= 3;
}

}  // namespace

void Lobby::Add(std::shared_ptr<Peer> link) {
    link->mLastHeard = m_settings.clock();
    link->mFate = m_settings.fate;
    m_links.push_back(std::move(link));
}

void Lobby::Update() {
    const uint64_t now = m_settings.clock();
    for (const auto& link : m_links)
        if (now - link->mLastHeard >= m_settings.silenceTime) link->Close();
    std::erase_if(m_links, [](const auto& link) { return !link->IsOpen(); });

    // StopSeeking erases from m_seekers, so the loop runs over a copy.
    for (const Seeker& seeker : std::vector(m_seekers))
        if (!seeker.user->IsOnline()) StopSeeking(*seeker.user);
    // Seekers are added at the back, so the front one has waited longest. The kind is copied
    // because StartBattle erases the entry it comes from; as it takes out all of that kind, the
    // loop ends.
    while (!m_seekers.empty() && now - m_seekers.front().since >= m_settings.searchTime)
        StartBattle(MatchKind(m_seekers.front().kind));

    for (Battle& battle : m_battles)
        battle.Update();
    m_battles.remove_if([](const Battle& battle) { return battle.IsDeserted(); });
}

void Lobby::Receive(Peer& link, std::span<uint8_t> message) {
    link.mLastHeard = m_settings.clock();
    PacketIn body({});
    const std::optional<MSGID> id = link.Receive(message, body);
    if (!id) return;
    if (link.IsBattleLink()) return OnBattleMessage(link, *id, body);

    // A link that belongs to a user can't log in again; the two logins below are for links without
    // one.
    const auto user = std::ranges::find(m_users, &link, [](const User& each) { return each.link.get(); });
    if (user != m_users.end()) return OnUserMessage(*user, *id, body);
    if (id == MSGID::Clt_L_Login) OnLogin(link, body);
    if (id == MSGID::Clt_G_Login || id == MSGID::Clt_G_Relogin) OnGameLogin(link, *id, body);
}

void Lobby::OnBattleMessage(Peer& link, MSGID id, PacketIn& body) {
    // A link with a seat never gets past this loop, so only one without a seat can log in.
    for (Battle& battle : m_battles)
        if (battle.Handle(link, id, body)) return;

    U8String battleKey;
    uint64_t loginKey = 0;
    if (id != MSGID::Clt_B_Login || !body.Read(battleKey, loginKey)) return;
    for (Battle& battle : m_battles)
        if (battle.Login(link, battleKey, loginKey)) return;
    link.Send(id, Result::Refused);
}

void Lobby::OnUserMessage(const User& user, MSGID id, PacketIn& body) {
    if (DestinationOf(id) == MSG_EP::Video) m_videos.Handle(user, id, body);
    if (id == MSGID::Clt_Cht_Chat) OnChat(user, body);
    if (id == MSGID::Clt_W_RequestMatch) OnRequestMatch(user, body);
    if (uint64_t clientKey = 0; id == MSGID::Clt_W_InCombat && body.Read(clientKey) && IsUsableKey(clientKey))
        if (Battle* battle = BattleOf(user)) battle->Invite(user, clientKey, m_ports.battle);
}

// Login and chat

// A client keeps its user's files by his id, so a name has the same id each time the stand-in runs.
User* Lobby::UserNamed(const U8String& name) {
    if (const auto known = std::ranges::find(m_users, name, &User::szName); known != m_users.end()) return &*known;
    if (m_users.size() == MAX_USERS) return nullptr;
    Digest digest;
    uint32_t nUserID = 0;
    // The digest is carried on from round to round, so the name is added again to what is there.
    // Starting afresh would give the same taken id for ever.
    do {
        for (const char letter : name)
            digest.Add(static_cast<uint8_t>(letter));
        nUserID = FIRST_USER_ID + digest.Value() % (LAST_USER_ID - FIRST_USER_ID + 1);
    } while (std::ranges::count(m_users, nUserID, &User::nUserID) > 0);  // somebody else's name may give the same
    return &m_users.emplace_back(User{nUserID, name});
}

void Lobby::OnLogin(Peer& link, PacketIn& body) {
    U8String name;
    if (!body.Read(name) || !IsName(name)) return link.Send(MSGID::Clt_L_LoginResult, Result::Refused);
    User* user = UserNamed(name);
    if (!user) return link.Send(MSGID::Clt_L_LoginResult, Result::Full);
    user->token = SecureRandom();  // a client that has missed its logout can't come back with the old one
    link.Send(MSGID::Clt_L_LoginResult, Result::OK, U8String("127.0.0.1"), m_ports.lobby, Decimal(user->token));
}

void Lobby::OnGameLogin(Peer& link, MSGID id, PacketIn& body) {
    uint64_t token = 0;
    const auto user = ReadDecimal(body, token) ? std::ranges::find(m_users, token, &User::token) : m_users.end();
    if (user == m_users.end()) return link.Send(id, Result::Refused);

    // His older link stays open: a client whose link is closed would log in again, and push this one out in turn.
    user->Send(MSGID::Clt_A_Logout, loggedInElsewhere, uint8_t{0});
    // The logout above has to go out before user->link changes, or it would go to the new link.
    StopSeeking(*user);
    user->link = link.shared_from_this();
    link.Send(id, Result::OK, user->nUserID, user->szName);
    // The client can answer with a fresh key under the same message id, and OnUserMessage then
    // invites him back to his seat.
    if (BattleOf(*user)) link.Send(MSGID::Clt_W_InCombat);
    m_settings.report(Format("{0} is logged in as user {1}.", std::string_view(user->szName), user->nUserID));
}

void Lobby::OnChat(const User& user, PacketIn& body) const {
    U16String text;
    if (!body.Read(text) || text.empty() || text.size() > LONGEST_CHAT) return;
    for (const User& listener : m_users)
        listener.Send(MSGID::Clt_Cht_ChatMsg, user.nUserID, user.szName, text);
}

// Matching

void Lobby::OnRequestMatch(const User& user, PacketIn& body) {
    // Ending the old search first keeps each user in m_seekers at most once.
    StopSeeking(user);
    if (body.IsReadDone()) return;  // an empty request only ends the search

    Seeker seeker{.user = &user, .since = m_settings.clock()};
    const bool isWhole = std::apply([&body](auto&... field) { return body.Read(field...); }, seeker.kind.Fields()) &&
                         ReadDecimal(body, seeker.clientKey);
    if (!isWhole || !IsPlayable(seeker.kind) || !IsUsableKey(seeker.clientKey))
        return user.Send(MSGID::Clt_W_RequestMatch, Result::Refused);

    // His Clt_B_DungeonExit may have been lost with the link that he closed right after it.
    if (Battle* last = BattleOf(user)) last->Dismiss(user);
    user.Send(MSGID::Clt_W_RequestMatch, Result::OK);
    m_seekers.push_back(seeker);
    TellCount(seeker.kind);
    // Equality is enough, since the seekers of a kind are taken out as soon as they fill a match:
    // with 2 a side, the fourth starts it.
    if (SeekersOf(seeker.kind).size() == seeker.kind.SeatCount()) StartBattle(seeker.kind);
}

Battle* Lobby::BattleOf(const User& user) {
    const auto battle = std::ranges::find_if(m_battles, [&user](const Battle& each) { return each.Expects(user); });
    return battle == m_battles.end() ? nullptr : &*battle;
}

std::vector<Lobby::Seeker> Lobby::SeekersOf(const MatchKind& kind) const {
    std::vector<Seeker> seekers;
    std::ranges::copy_if(m_seekers, std::back_inserter(seekers), [&kind](auto& each) { return each.kind == kind; });
    return seekers;
}

void Lobby::StopSeeking(const User& user) {
    const auto seeker = std::ranges::find(m_seekers, &user, &Seeker::user);
    if (seeker == m_seekers.end()) return;
    // Copied, since the entry is gone by the time the others are told their new number.
    const MatchKind kind = seeker->kind;
    m_seekers.erase(seeker);
    TellCount(kind);
}

void Lobby::TellCount(const MatchKind& kind) const {
    const std::vector<Seeker> seekers = SeekersOf(kind);
    for (const Seeker& seeker : seekers)
        seeker.user->Send(MSGID::Clt_W_MatchCount, kind.SeatCount(), static_cast<uint8_t>(seekers.size()));
}

// There may be fewer seekers than seats when searchTime has run out; the computer fills the rest.
// Ids follow the clock but always rise: two matches begun at 5000 get 5000 and 5001.
void Lobby::StartBattle(const MatchKind& kind) {
    const std::vector<Seeker> seekers = SeekersOf(kind);
    std::erase_if(m_seekers, [&kind](const Seeker& each) { return each.kind == kind; });
    std::vector<const User*> users;
    std::ranges::transform(seekers, std::back_inserter(users), &Seeker::user);

    // Clients keep records in files named by this id, so it must not repeat when the stand-in is started again.
    m_lastBattleID = std::max(m_lastBattleID + 1, Clock::Utc());
    Battle& battle = m_battles.emplace_back(m_settings, m_videos, m_lastBattleID, kind, users);
    for (const Seeker& seeker : seekers)
        battle.Invite(*seeker.user, seeker.clientKey, m_ports.battle);
}

}  // namespace StandIn
