/*
 * Turns the text of a path's callbacks into a queue and carries out its entries.
 * ReadPreviewCallbacks splits and sorts the entries; OnPreviewCallback later takes the words of
 * one, converts its numbers and picks a helper by the name. The helpers send view commands to
 * object ids, or act directly on the scene and its view. A number that is absent or unreadable
 * becomes an empty optional, which keeps the matching branch from running.
 */
#include "view/camera/preview_callbacks.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

#include "base/events/view_commands.h"
#include "base/text/convert.h"
#include "engine/scene/scene.h"
#include "match/player_control.h"
#include "view/camera/figures.h"
#include "view/object/base.h"
#include "view/object/camp.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"
#include "world/object/obj.h"
#include "world/object/registry.h"

namespace VoView {

namespace {

std::vector<ObjView*> HeroViewsOfSide(int32_t camp) {
    std::vector<ObjView*> heroes = HeroViews();
    // A hero without a camp component belongs to neither side and is dropped. The others keep the
    // order of HeroViews, which is what the index of PlayAnim counts in.
    std::erase_if(heroes, [camp](const ObjView* hero) {
        return !hero->mViewComCamp || hero->mViewComCamp->IsMasterView() != (camp == 1);
    });
    return heroes;
}

void LetSideEnter(int32_t camp) {
    constexpr std::array delays{0.4f, 0.2f, 0.6f};  // seconds
    size_t index = 0;
    for (ObjView* hero : HeroViewsOfSide(camp)) {
        // The delays repeat, so a fourth hero waits 0.4 s like the first. The index advances once
        // for each hero, and followers therefore enter together with their hero.
        const ObjCommandViewBorn born{.fDelay = delays[index++ % delays.size()]};
        for (const ObjView* figure : WithFollowers(*hero))
            CommandView(figure->mID, VoEventType::ObjBorn, born);
    }
}

void LetBallsEnter() {
    if (const MatchWorld* match = VoSceneView::Instance().mOwner())
        for (const Obj* ball : match->mObjManager->mBallList)
            CommandView(ball->mID, VoEventType::ObjBorn, ObjCommandViewBorn());
}

void ShowSceneFX(std::string_view fxPath) {
    SceneObject* scene = TheScene().Find("Scene");
    if (SceneObject* effect = scene ? scene->Find(fxPath) : nullptr) effect->SetActive(true);
}

void PlayEntranceAnim(int32_t nCamp, int32_t nIndex, const std::string& animName, int32_t nFXID, int32_t nAID) {
    const std::vector<ObjView*> heroes = HeroViewsOfSide(nCamp);
    // The sign is tested before the cast below, which would turn a negative index into a huge one.
    if (nIndex < 0 || nIndex >= std::ssize(heroes)) return;
    const ObjView& hero = *heroes[static_cast<size_t>(nIndex)];
    CommandView(hero.mID, VoEventType::PlayAnim, ObjCommandAnim{.mType = ObjAnimType::Ready, .mAnim = animName});
    if (SceneObject* object = hero.mViewComBase->mMainObject()) object->SetActive(true);

    VoSceneView& scene = hero.mOwnerSceneView;
    const Vector3 position = hero.mViewComBase->mPosition();
    scene.SetVisible(hero.mID, true);
    // The ids are tested while still signed, since a negative one would become a large
    // valid-looking number in the cast.
    if (nFXID > 0) scene.AddFX(static_cast<uint32_t>(nFXID), position, {});
    if (nAID > 0) scene.PlayAudioAtScenePoint(static_cast<uint32_t>(nAID), position);
}

void PlayPreviewAudio(int32_t nAudio) {
    if (nAudio <= 0) return;
    const Vector3 position = PlayerControl::Instance().mLocalPosition();
    VoSceneView::Instance().PlayAudioAtScenePoint(static_cast<uint32_t>(nAudio), position);
}

}  // namespace

std::deque<CameraPreviewCallback> ReadPreviewCallbacks(std::string_view text) {
    std::deque<CameraPreviewCallback> callbacks;
    for (const std::string_view entry : Split(text, '|')) {
        const std::vector<std::string_view> parts = Split(entry, ';');
        const std::optional<float> t = ToNumber<float>(parts[0]);
        // NaN has no place in an order and would break the sort below. An entry with a time but no
        // name is dropped too. The parts are copied into strings, so the queue does not depend on
        // the text it was read from.
        if (parts.size() > 1 && t && !std::isnan(*t))
            callbacks.push_back({*t, std::vector<std::string>(parts.begin() + 1, parts.end())});
    }
    // CameraPreview::Fly looks only at the front, so the queue must be sorted:
    // "0.3;ObjBorn;1|0.1;BallBorn" puts BallBorn first. A stable sort keeps entries with equal t
    // in the order of the cell.
    std::ranges::stable_sort(callbacks, {}, &CameraPreviewCallback::t);
    return callbacks;
}

void OnPreviewCallback(std::span<const std::string> args) {
    if (args.empty()) return;
    // Counts from the name, which is 0, so the first argument is number(1).
    const auto number = [args](size_t index) {
        return index < args.size() ? ToNumber<int32_t>(args[index]) : std::nullopt;
    };
    const std::string& name = args[0];
    const std::optional<int32_t> first = number(1);
    if (name == "ObjBorn" && first) {
        LetSideEnter(*first);
    } else if (name == "BallBorn") {
        LetBallsEnter();
    } else if (name == "SceneFX" && args.size() > 1) {
        ShowSceneFX(args[1]);
    } else if (name == "PlayAudio" && first) {
        PlayPreviewAudio(*first);
    } else if (name == "PlayAnim") {
        const std::optional<int32_t> index = number(2), effect = number(4), audio = number(5);
        // Reading args[3] is within bounds here, because a value for number(5) means that there
        // are at least six words.
        if (first && index && effect && audio) PlayEntranceAnim(*first, *index, args[3], *effect, *audio);
    }
}

}  // namespace VoView
