#include "view/object/commands.h"

#include "base/events/view_commands.h"
#include "view/object/base.h"

namespace VoView {

namespace {

// ---- For every view

void Execute(ObjView& view, const ObjCommandPosition& command) {
    if (!view.mViewComBase) return;
    view.mViewComBase->SetPosition(command.mPos);
    view.mViewComBase->SetDirection(command.mDir == Vector3{} ? Axis3::right : command.mDir);
}

// ---- For heroes and followers

void Execute(ObjView& view, const ObjCommandYFly& command) {
    if (view.mViewComBase) view.mViewComBase->YFly(command.speed, command.g);
}

template <class Command>
constexpr ViewCommandKind ViewCommand(std::optional<ObjType> receiver, VoEventType type) {
    return {receiver, type, [](ObjView& view, const IEventContext* context) {
                if (const auto* command = As<Command>(context)) Execute(view, *command);
            }};
}

}  // namespace

std::span<const ViewCommandKind> ViewCommands() {
    using Event = VoEventType;
    constexpr std::optional<ObjType> all;
    static constexpr ViewCommandKind kinds[] = {
        ViewCommand<ObjCommandYFly>(ObjType::Role, Event::YFly),
        ViewCommand<ObjCommandPosition>(all, Event::ObjSetPos),
    };
    return kinds;
}

}  // namespace VoView
