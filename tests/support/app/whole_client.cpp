/*
 * Starts servers and a client in one process and plays the client by injected input, frame by
 * frame. Nearly all waiting goes through Await, which alternates between asking a condition and
 * running a frame; AwaitShown, Click and LogIn are built on it. The scene is read by path through
 * Shown, and the scripts through Lua, which needs the main state that AwaitLoginScreen waits for.
 */
#include "support/app/whole_client.h"

#include <SDL_keyboard.h>

#include <cmath>
#include <stdexcept>

#include "app/facade/util.h"
#include "app/lua/host.h"
#include "base/math/random.h"
#include "base/text/convert.h"
#include "engine/scene/scene.h"
#include "engine/ui/controls/buttons.h"
#include "engine/ui/text/text.h"
#include "game_folder.h"
#include "net/clients/login.h"
#include "scheme/manager.h"
#include "scheme/settings/client_url.h"
#include "support/engine/player_input.h"
#include "support/engine/stage.h"
#include "support/net/wait.h"

using namespace VoEngine;

WholeClient::WholeClient(Setup setup) {
    if (setup.servers.updateFolder.empty()) setup.servers.updateFolder = UpdateFolder();
    // The servers have to exist before the client, since their ClientURL is put in place before it
    // is built.
    VoScheme::SchemeClientURL::mGivenText = servers.emplace(setup.servers).ClientURL();
    // A fixed seed, so that draws from this generator repeat from run to run.
    ClientChance().Seed(1);
    client.emplace(VoApp::ClientPaths{BuiltInBundle(), setup.game.empty() ? GameFolder() : setup.game,
                                      setup.dataFolder.empty() ? folder.path : setup.dataFolder});
}

WholeClient::~WholeClient() {
    // The client goes first, while the servers, the folder and the global settings below are still
    // there.
    client.reset();
    VoScheme::SchemeManager::Instance().mResPathFinder = nullptr;
    VoScheme::SchemeClientURL::mGivenText.clear();
    // The temporary folder is deleted with the members after this body, so the global path must no
    // longer point into it.
    SetPersistentFolder(".");
}

void WholeClient::Frames(int count) {
    for (int frame = 0; frame < count; ++frame)
        client->GetEngine().Frame(frameLength);
}

void WholeClient::Run(double seconds) {
    // Rounds because the quotient may fall just below a whole number: 0.3 seconds should give 9
    // frames, and truncation could give 8.
    Frames(static_cast<int>(std::lround(seconds / frameLength)));
}

void WholeClient::Await(const std::string& what, const std::function<bool()>& isReached, double seconds) {
    const double limit = FrameTime::realtimeSinceStartup + seconds;
    const bool hasCome = Eventually([&] {
        if (isReached()) return true;
        // Past the limit the frames go on with length 0, so work outside the clock can still
        // finish. With `seconds` 0 this holds from the first frame.
        client->GetEngine().Frame(FrameTime::realtimeSinceStartup < limit ? frameLength : 0);
        return false;
    });
    if (!hasCome) throw std::runtime_error("waited in vain for " + what + "\n" + Errors());
}

SceneObject& WholeClient::AwaitShown(const std::string& path, double seconds) {
    Await(path, [&] { return Shown(path); }, seconds);
    // No frame runs between the last check and this line, so the object is still there.
    return *Shown(path);
}

SceneObject* WholeClient::Shown(const std::string& path) const {
    SceneObject* object = TheScene().FindFromRoot("UIRoot/" + path);
    return object && object->IsActiveInHierarchy() ? object : nullptr;
}

std::string WholeClient::TextAt(const std::string& path) const {
    const SceneObject* object = Shown(path);
    // A hidden object, a missing one and one without a Text all give "".
    return object && object->Get<Text>() ? object->Get<Text>()->GetText() : "";
}

void WholeClient::Click(const std::string& path) {
    AwaitShown(path);
    Frames();  // lays it out
    // Looked up again, as the frame before may have replaced or hidden the object.
    PlayerInput::Click(PlayerInput::PointOn(AwaitShown(path)));
    Frames();
}

void WholeClient::Type(const std::string& text) {
    // Goes byte by byte, so the text has to be ASCII.
    for (const char letter : text)
        PlayerInput::Type({letter});
    Frames();
}

void WholeClient::Press(const std::string& key) {
    const SDL_Scancode place = SDL_GetScancodeFromName(key.c_str());
    PlayerInput::PressKey(place);
    // The client sees the key held for one whole frame before it is let go.
    Frames();
    PlayerInput::ReleaseKey(place);
    Frames();
}

std::string WholeClient::Lua(const std::string& expression) {
    // The inner parentheses cut an expression with several results down to its first.
    return std::get<std::string>(
        VoApp::LuaSvr::Instance().MainState()->Run("return tostring((" + expression + "))", "test"));
}

void WholeClient::AwaitLoginScreen() {
    // The bar, the fades and the servers take turns, so the clock must go on for as long as the bar may move.
    Await("the loading screen", [this] { return Shown("UILoading"); });
    Await("the scripts", [] { return VoApp::LuaSvr::Instance().MainState(); }, 0);
    Await("the scripts' start", [] { return VoNet::CLT_MGR::Get(VoNet::CLT_ID::Login); }, 0);
    AwaitShown("UILogin");
    Await(
        "the servers' lists",
        [this] { return Shown("UILogin/OpenNotices") && Shown("UILogin/Form/Play")->Get<Button>()->IsUsable(); }, 1);
    Run(0.5);
}

void WholeClient::LogIn(const std::string& name) {
    AwaitLoginScreen();
    if (Shown("UILogin/Notices")) Click("UILogin/Notices/Message/Btn/Close");
    Click("UILogin/Form/Name");
    Type(name);
    Press("Return");
    // Returns once there is a user ID, which may be before the lobby is shown.
    Await("the login", [] { return VoNet::ClientLogin::Instance().mUserID != 0; }, 1);
}

Picture WholeClient::Photograph(const std::string& name) {
    return Stage::Photograph(name);
}

std::string WholeClient::Errors() const {
    // The counter is global, so the errors from before this client are subtracted.
    const size_t count = TRACE::ErrorCount() - m_errorsBefore;
    if (count == 0) return {};
    std::string errors;
    // The log is written by a thread of its own.
    (void)Eventually([&] {
        // Starts over on each try, since the whole log is read again. If lines are still missing
        // when the tries end, those found so far are returned.
        errors = "Errors were logged:\n";
        size_t found = 0;
        for (const std::string& line : VoApp::Util::GetLogFileText()) {
            if (line.find("#FF0000") == line.npos) continue;
            errors += line + '\n';
            ++found;
        }
        return found >= count;
    });
    return errors;
}
