#pragma once

#include <optional>
#include <span>

#include "base/events/event.h"
#include "base/game/object_types.h"

namespace VoView {

using namespace VoBase;

class ObjView;

// A command of the logic (base/events/view_commands.h) that views carry out. It comes as an ObjView event with the
// view's id as its source. commands.cpp has one function and one line for each.
struct ViewCommandKind {
    bool IsFor(ObjType nType) const { return !receiver || receiver == nType; }

    std::optional<ObjType> receiver;  // none: every view
    VoEventType type;
    void (*execute)(ObjView& view, const IEventContext* context);  // ignores a record of another kind
};

std::span<const ViewCommandKind> ViewCommands();

}  // namespace VoView
