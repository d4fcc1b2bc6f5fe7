/*
 * Turns command records of the logic into calls on one view. ViewCommands hands out a constant
 * table in which each row pairs a receiver and an event type with a function that casts the record
 * and calls the Execute overload for it. Some commands act on the view's components straight away,
 * others add, change or end an action in mActionManager. No state is kept here between calls: it
 * lies in the view, its components and its actions. The Anim and FX components come and go with
 * the model, so they are tested before use.
 */
#include "view/object/commands.h"

#include <algorithm>
#include <utility>

#include "base/events/view_commands.h"
#include "scheme/display/audio.h"
#include "view/action/ball_free.h"
#include "view/action/ball_held.h"
#include "view/action/death.h"
#include "view/action/goalie.h"
#include "view/action/moving.h"
#include "view/action/shows.h"
#include "view/action/skill.h"
#include "view/ball/ball.h"
#include "view/object/audio.h"
#include "view/object/base.h"
#include "view/object/effects.h"
#include "view/object/model_look.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"

namespace VoView {

namespace {

// Adds an action of that kind, or tells the running one to end.
template <class Action, class... Args>
void StartOrEnd(ObjView& view, bool bStart, const Args&... args) {
    // The arguments serve only the start. An end needs just the ID of the kind, so callers can
    // pass both cases through without a test of their own.
    if (bStart)
        view.mActionManager.AddAction<Action>(args...);
    else
        view.mActionManager.DeleteAction(Action::ID);
}

// ---- For every view

void Execute(ObjView& view, const ObjCommandFX& command) {
    ObjViewComFX* effects = view.mViewComFX;
    if (!effects) return;
    // The order of the tests decides when several flags are set: scaling wins over creating, and
    // creating over clearing. With neither flag, a serial number removes that one effect, while
    // the number 0 removes all of them. A new effect takes nResID on a view of the local player's
    // camp and nEResID on the others.
    if (command.bIsSetScale)
        effects->SetFXScale(command.nSerialNumber, command.mScale);
    else if (command.bIsCreate)
        effects->AddFX(command.nSerialNumber, view.IsSameCampWithLocal() ? command.nResID : command.nEResID,
                       command.mData);
    else if (command.nSerialNumber != 0)
        effects->ClearFX(command.nSerialNumber);
    else
        effects->Clear();
}

void Execute(ObjView& view, const ObjCommandAudio& command) {
    ObjViewComAudio* audio = view.mViewComAudio;
    if (!audio || command.nResID == 0) return;
    const SScpAudio* row = view.mOwnerSceneView.Match().Scp<SchemeAudio>().Get(command.nResID);
    // A row with bIsLocalClient sounds only on the view of the local client. An id without a row
    // passes this test and is handed on.
    if (row && row->bIsLocalClient && !view.mIsLocalClient) return;
    // bLoop with bStop ends a loop, bLoop alone starts one, and neither flag plays the sound once.
    // bStop without bLoop does nothing. bFade matters only for ending a loop.
    if (command.bLoop && command.bStop)
        audio->StopLoop(command.nResID, command.bFade);
    else if (command.bLoop)
        audio->PlayLoop(command.nResID);
    else if (!command.bStop)
        audio->PlayAudio(command.nResID);
}

void Execute(ObjView& view, const ObjCommandPosition& command) {
    if (!view.mViewComBase) return;
    view.mViewComBase->SetPosition(command.mPos);
    // A zero direction is replaced here, because SetDirection would turn the view along +z for it.
    view.mViewComBase->SetDirection(command.mDir == Vector3{} ? Axis3::right : command.mDir);
}

void Execute(ObjView& view, const ObjCommandViewEffect& command) {
    // Comes before the test for the model's ObjIdentification, so that a hit shows its effect even
    // where there is no look to change.
    if (command.nEffect == ObjViewEffect::OnHit) view.ShowFX(command.nHitResID);
    ObjIdentification* idf = view.mIdf();
    if (!idf) return;
    const bool isStealth = command.nEffect == ObjViewEffect::Stealth;
    // The local player's own camp still sees a member in stealth, in a look of his own. For the
    // other camp the first test fails, and the next branch switches his renderers off, just as
    // RoleHide does for both camps. bAdd false undoes each of these.
    if (isStealth && view.IsSameCampWithLocal())
        command.bAdd ? idf->ViewStealth() : idf->ViewDefault();
    else if (isStealth || command.nEffect == ObjViewEffect::RoleHide)
        idf->SetVisible(!command.bAdd);
    else if (command.nEffect == ObjViewEffect::OnHit)
        idf->ViewHit();
    // What hangs on an enemy in stealth would betray him.
    if (isStealth && !view.IsSameCampWithLocal() && view.mViewComFX) view.mViewComFX->SetVisible(!command.bAdd);
}

void Execute(ObjView& view, const ObjCommandBulletTime& command) {
    view.SetBulletTime(command.bStart, command.nTimeScale);
    // The scale is read back from the view and not from the command, so SetBulletTime on the view
    // must come first. Animations get the inverse: a nTimeScale() of 4 gives 1 / 4 = 0.25.
    if (view.mViewComAnim) view.mViewComAnim->SetBulletTime(1 / static_cast<float>(view.nTimeScale()));
}

// ---- For heroes and followers

void Execute(ObjView& view, const ObjCommandAnim& command) {
    ObjViewComAnim* anim = view.mViewComAnim;
    if (!anim) return;
    // The reset comes first, so that one command can reset and then stop or play.
    if (command.bResetAnim) anim->ResetAnim();
    if (command.bStop) {
        anim->StopAnim(command.mType, command.mAnim);
    } else if (command.mType != ObjAnimType::None) {
        // Brings the speed back to 1 before the new animation starts; otherwise one set earlier by
        // ObjCommandSetAnimSpeed would carry over.
        anim->SetSpeed(1);
        anim->PlayAnim(command.mType, command.mAnim);
    }
}

void Execute(ObjView& view, const ObjCommandSetAnim& command) {
    ObjViewComAnim::Names names;
    // With bReset all names stay as a fresh Names has them. Without it just Idle, Dizzy and Run
    // are filled in, and the component is given the whole set either way.
    if (!command.bReset) {
        names[static_cast<size_t>(ObjAnimType::Idle)] = command.szIdle;
        names[static_cast<size_t>(ObjAnimType::Dizzy)] = command.szDizzy;
        names[static_cast<size_t>(ObjAnimType::Run)] = command.szRun;
    }
    if (view.mViewComAnim) view.mViewComAnim->SetAnim(names);
}

void Execute(ObjView& view, const ObjCommandSetAnimSpeed& command) {
    if (view.mViewComAnim) view.mViewComAnim->SetSpeed(command.speed);
}

void Execute(ObjView& view, const ObjCommandMove& command) {
    // Running actions are changed in place instead of being added again. Both are looked up first,
    // since a command may find either of them missing.
    ViewActionManager& actions = view.mActionManager;
    auto* move = actions.GetAction<ViewActionMove>();
    auto* slip = actions.GetAction<ViewActionSlip>();
    switch (command.mType) {
        case OCMoveType::Move:
            if (!move) return actions.AddAction<ViewActionMove>(command.mSpeed);
            // Takes back an end that StopMove has asked for but that has not happened yet, so the
            // same action goes on with the new speed.
            move->mNeedExit = false;
            return move->SetMoveData(command.mSpeed);
        // Both kinds of slip share one action, and its last argument tells them apart. A running
        // slip can thus turn from one kind into the other.
        case OCMoveType::SlipStatic:
        case OCMoveType::Slip:
            if (!slip)
                return actions.AddAction<ViewActionSlip>(command.mSpeed, command.mType == OCMoveType::SlipStatic);
            return slip->SetSlipData(command.mSpeed, command.mType == OCMoveType::SlipStatic);
        // Unlike Move, this never starts an action: without a running one the new speed is
        // dropped.
        case OCMoveType::Update:
            if (move) move->SetMoveData(command.mSpeed);
            return;
        case OCMoveType::StopMove:
            return actions.DeleteAction(ViewActionID::Move);
        case OCMoveType::StopSlip:
            // The slip is told to stop through its own method and not through DeleteAction, so the
            // action itself decides how it ends.
            if (slip) slip->SetStop();
    }
}

void Execute(ObjView& view, const ObjCommandSkill& command) {
    ViewActionManager& actions = view.mActionManager;
    if (command.mType == OCSType::Start && command.mScp)
        actions.AddAction<ViewActionSkill>(command.mSkillType, command.mSkillPos, *command.mScp,
                                           command.mAttackAnimIndex);
    // The types below need a running skill, and without one they are dropped. None of the tests
    // matches Start, so a Start without mScp changes nothing, and one that has just added its
    // action is finished here.
    auto* skill = actions.GetAction<ViewActionSkill>();
    if (!skill) return;
    if (command.mType == OCSType::Rota) skill->SetRota(command.mSkillDir);
    if (command.mType == OCSType::TargetList) skill->mTargetList = command.nTargetList;
    if (command.mType == OCSType::Anim) skill->PlayAnim(command.mNextAnim);
    if (command.mType == OCSType::End) skill->Stop();
}

void Execute(ObjView& view, const ObjCommandDeath& command) {
    StartOrEnd<ViewActionDeath>(view, command.bStart, command.nKillerID);
}

void Execute(ObjView& view, const ObjCommandStatic& command) {
    StartOrEnd<ViewActionStatic>(view, command.bStart, command.fTime, command.nType);
}

void Execute(ObjView& view, const ObjCommandWeak& command) {
    StartOrEnd<ViewActionWeak>(view, command.bStart);
}

void Execute(ObjView& view, const ObjCommandViewActionAnim& command) {
    view.mActionManager.AddAction<ViewActionAnim>(command.animType, command.skinAnimType, command.mvpInfo);
}

void Execute(ObjView& view, const ObjCommandViewBorn& command) {
    // bStart goes into the action instead of choosing between adding and ending, so a command with
    // bStart false adds an action too. Heroes and balls share this.
    view.mActionManager.AddAction<ViewActionBorn>(command.bStart, command.fDelay);
}

void Execute(ObjView& view, const ObjCommandYFly& command) {
    if (view.mViewComBase) view.mViewComBase->YFly(command.speed, command.g);
}

// ---- For balls

void Execute(ObjView& view, const ObjCommandBallBorn& /*command*/) {
    if (!view.mViewComFX) return;
    // Everything is cleared before the idle effect is shown; the other way round, the idle effect
    // would go as well.
    view.mViewComFX->Clear();
    view.ShowFX(view.mOwnerSceneView.Client().BallFX[FXBallType::Idle].nID);
    if (view.mViewComBall->mBallMono) view.mViewComBall->mBallMono->Born();
}

void Execute(ObjView& view, const ObjCommandBallIdle& command) {
    StartOrEnd<ViewActionBallIdle>(view, command.bStart, command.bInGoal);
}

// A ball can be shot and caught within one frame. Only a new action ends the flight that was added in between.
void Execute(ObjView& view, const ObjCommandBallKeep& command) {
    auto* keep = view.mActionManager.GetAction<ViewActionBallKeep>();
    // An end, a first keep and a keep that another action has replaced all take the usual way.
    // Only a keep that is still in force is changed in place.
    if (!command.bStart || !keep || keep->IsReplaced())
        return StartOrEnd<ViewActionBallKeep>(view, command.bStart, command.mHolerID);
    keep->SetHolder(command.mHolerID);
    // Revokes an end that was asked for earlier, or the ball would leave its new holder.
    keep->mNeedExit = false;
}

// The net of a goal takes the force out of the ball. With several balls play goes on, and all keep to their objects.
void Execute(ObjView& view, const ObjCommandBallMove& command) {
    constexpr float netSpeed = 1.5f, netAcceleration = -2;
    ObjCommandBallMove flight = command;
    if (view.mViewComBall->bInGoal && view.mOwnerSceneView.GetAllBallIDs().size() == 1) {
        // Only the first flight inside the goal is carried out, and it sets the mark. While the
        // mark stands, later ones are dropped.
        if (std::exchange(view.mViewComBall->mIsInNet, true)) return;
        // Both values are upper limits: a speed of 10 becomes 1.5 and an acceleration of 0 becomes
        // -2, but a speed of 1 or an acceleration of -5 stays as it is.
        flight.mSpeed = std::min(flight.mSpeed, netSpeed);
        flight.mAcceleration = std::min(flight.mAcceleration, netAcceleration);
    }
    view.mActionManager.AddAction<ViewActionBallMove>(flight);
}

void Execute(ObjView& view, const ObjCommandBallAccelerationAffix& command) {
    if (auto* move = view.mActionManager.GetAction<ViewActionBallMove>())
        move->OnChangerAccelerationAffix(command.pos, command.speed, command.mAcceleration);
}

void Execute(ObjView& view, const ObjCommandBallControl& command) {
    // Start and End go by way of the action manager. Any other type only reaches a control that is
    // running, and all but Move pass false as the first argument.
    if (command.nType == BCType::Start || command.nType == BCType::End)
        StartOrEnd<ViewActionBallControl>(view, command.nType == BCType::Start, command.nControlID);
    else if (auto* control = view.mActionManager.GetAction<ViewActionBallControl>())
        control->SetMoveData(command.nType == BCType::Move, command.mDir, command.fSpeed, command.fRange);
}

void Execute(ObjView& view, const ObjCommandBallFollow& command) {
    StartOrEnd<ViewActionBallFollow>(view, command.bStart, command.followTargetID);
}

void Execute(ObjView& view, const ObjCommandBallWithAnim& command) {
    StartOrEnd<ViewActionBallWithAnim>(view, command.bStart, command.mHolerID);
}

// ---- For goalies

void Execute(ObjView& view, const ObjCommandGoalieMove& command) {
    StartOrEnd<ViewActionGoalieMove>(view, command.bStart, command.pos);
}

void Execute(ObjView& view, const ObjCommandGoalieWeak& command) {
    // Without an Anim component neither a start nor an end is passed on.
    if (view.mViewComAnim) StartOrEnd<ViewActionGoalieWeak>(view, command.bStart);
}

// Makes one row of the table. The lambda captures nothing, so it converts to a plain function
// pointer and the row can be a constant. The type of the record picks the Execute overload, which
// must therefore be declared above.
template <class Command>
constexpr ViewCommandKind ViewCommand(std::optional<ObjType> receiver, VoEventType type) {
    return {receiver, type, [](ObjView& view, const IEventContext* context) {
                if (const auto* command = As<Command>(context)) Execute(view, *command);
            }};
}

}  // namespace

std::span<const ViewCommandKind> ViewCommands() {
    using Event = VoEventType;
    // An empty receiver, which IsFor takes as every view.
    constexpr std::optional<ObjType> all;
    // Static, because the returned span points into it. A ball matches two rows for ObjFX,
    // ObjCommandBallIdle and ObjCommandFX; the cast in each row lets only the one act whose record
    // has come.
    static constexpr ViewCommandKind kinds[] = {
        ViewCommand<ObjCommandAnim>(ObjType::Role, Event::PlayAnim),
        ViewCommand<ObjCommandMove>(ObjType::Role, Event::ObjMove),
        ViewCommand<ObjCommandSkill>(ObjType::Role, Event::ObjSkill),
        ViewCommand<ObjCommandDeath>(ObjType::Role, Event::Death),
        ViewCommand<ObjCommandYFly>(ObjType::Role, Event::YFly),
        ViewCommand<ObjCommandStatic>(ObjType::Role, Event::Static),
        ViewCommand<ObjCommandSetAnim>(ObjType::Role, Event::SetAnims),
        ViewCommand<ObjCommandViewBorn>(ObjType::Role, Event::ObjBorn),
        ViewCommand<ObjCommandWeak>(ObjType::Role, Event::Weak),
        ViewCommand<ObjCommandSetAnimSpeed>(ObjType::Role, Event::SetAnimSpeed),
        ViewCommand<ObjCommandViewActionAnim>(ObjType::Role, Event::ActionAnim),
        ViewCommand<ObjCommandBallMove>(ObjType::Ball, Event::BallMove),
        ViewCommand<ObjCommandBallFollow>(ObjType::Ball, Event::BallFollow),
        ViewCommand<ObjCommandBallKeep>(ObjType::Ball, Event::BallKeep),
        ViewCommand<ObjCommandBallBorn>(ObjType::Ball, Event::BallBorn),
        ViewCommand<ObjCommandBallControl>(ObjType::Ball, Event::BallControl),
        ViewCommand<ObjCommandViewBorn>(ObjType::Ball, Event::ObjBorn),
        ViewCommand<ObjCommandBallAccelerationAffix>(ObjType::Ball, Event::BallChangeAffixAcceleration),
        ViewCommand<ObjCommandBallWithAnim>(ObjType::Ball, Event::BallWithAnim),
        ViewCommand<ObjCommandBallIdle>(ObjType::Ball, Event::ObjFX),
        ViewCommand<ObjCommandGoalieMove>(ObjType::Goalie, Event::GoalieMove),
        ViewCommand<ObjCommandGoalieWeak>(ObjType::Goalie, Event::GoalieWeak),
        ViewCommand<ObjCommandFX>(all, Event::ObjFX),
        ViewCommand<ObjCommandAudio>(all, Event::ObjAudio),
        ViewCommand<ObjCommandPosition>(all, Event::ObjSetPos),
        ViewCommand<ObjCommandViewEffect>(all, Event::ViewEffect),
        ViewCommand<ObjCommandBulletTime>(all, Event::BulletTime),
    };
    return kinds;
}

}  // namespace VoView
