// Tweens: `Tween` begins them, and `TweenUtil`, also named `MotixUtil`, steers them.

#include <lua.h>

#include "app/facade/required.h"
#include "app/lua/bindings/bindings.h"
#include "engine/animation/tween_animation.h"
#include "engine/scene/object.h"
#include "engine/ui/canvas/canvas.h"

namespace VoApp {

namespace {

using namespace VoEngine;

// Tells whether the table holds anything but nil under that name, so false and 0 count as there.
// The index must be positive: the name is pushed first, and -1 would then mean the name and not
// the table. lua_rawget swaps the name for the value and Pop removes that, which leaves the stack
// as high as before.
bool HasField(lua_State* L, int table, std::string_view name) {
    Lua::PushText(L, name);
    lua_rawget(L, table);
    const bool isThere = !lua_isnil(L, -1);
    Lua::Pop(L);
    return isThere;
}

// The second argument may be a number, a colour or a vector.
Tween SetStartValue(Lua::Caller caller, const Tween& tween) {
    lua_State* L = caller.L;
    if (!lua_istable(L, 2)) return tween.SetStart(Lua::Read<float>(L, 2));
    // The order of the tests decides the type: r marks a colour, and after that z tells the two
    // vectors apart. {x=1, y=2} becomes a Vector2, and {x=1, y=2, z=0} a Vector3, because 0 is not
    // nil.
    if (HasField(L, 2, "r")) return tween.SetStart(Lua::Read<Color>(L, 2));
    return HasField(L, 2, "z") ? tween.SetStart(Lua::Read<Vector3>(L, 2)) : tween.SetStart(Lua::Read<Vector2>(L, 2));
}

void PlayTweenAnimation(const SceneObject* ts) {
    // A null object is only logged, which is why the parameter is a pointer. StopTweenAnimation
    // takes a reference and has no such branch.
    if (!ts) return TRACE::LogError("MotixUtil.PlayTweenAnimation  ts is null");
    Required(ts->Get<TweenAnimation>(), "TweenAnimation on that object").Play();
}

void StopTweenAnimation(const SceneObject& ts) {
    Required(ts.Get<TweenAnimation>(), "TweenAnimation on that object").Kill();
}

}  // namespace

void BindTweens(Lua::Binder& binder) {
    binder.Enum<Ease>("Ease");
    binder.Class<Tween>("Tween")
        .Add("Scale", &Tween::Scale)
        .Add("LocalPosition", &Tween::LocalPosition)
        .Add("LocalEuler", &Tween::LocalEuler)
        .Add("AnchoredPosition", &Tween::AnchoredPosition)
        .Add("ColorOf", &Tween::ColorOf)
        .Add("Alpha", [](CanvasGroup& group, float to, float seconds) { return Tween::Alpha(group, to, seconds); })
        .Add("SetEase", &Tween::SetEase)
        .Add("SetRounds", &Tween::SetRounds);
    // Both modules are filled from this one chain, so an entry added or changed here reaches
    // scripts under either name.
    for (const char* name : {"MotixUtil", "TweenUtil"}) {
        // The lambdas decide what scripts get back. Append, AppendCallback and AppendInterval pass
        // on the result of the Tween method, while SetDelay, From, Kill and the like return
        // nothing and cannot be chained.
        binder.Module(name)
            .Add("GetMotixSeq", &Tween::Sequence)
            .Add("Append", [](const Tween& sequence, const Tween& step) { return sequence.Append(step); })
            .Add("AppendCallback",
                 [](const Tween& sequence, Tween::Callback call) { return sequence.AppendCallback(std::move(call)); })
            .Add("AppendInterval", [](const Tween& sequence, float seconds) { return sequence.AppendPause(seconds); })
            .Add("SetDelay", [](const Tween& tween, float seconds) { tween.SetDelay(seconds); })
            .Add("OnComplete", [](const Tween& tween, Tween::Callback call) { tween.OnComplete(std::move(call)); })
            .Add("OnKill", [](const Tween& tween, Tween::Callback call) { tween.OnKill(std::move(call)); })
            .Add("From", [](const Tween& tween) { tween.From(); })
            .Add("SetStartValue", SetStartValue)
            .Add("Kill", [](const Tween& tween) { tween.Kill(); })
            .Add("Pause", [](const Tween& tween) { tween.Pause(); })
            .Add("PlayTweenAnimation", PlayTweenAnimation)
            .Add("StopTweenAnimation", StopTweenAnimation);
    }
}

}  // namespace VoApp
