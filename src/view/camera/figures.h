#pragma once

#include <vector>

#include "view/object/model_look.h"
#include "view/object/obj_view.h"

// What the cameras of a match do with its figures and its light.

namespace VoView {

// Both list only views that have a Base component.
std::vector<ObjView*> HeroViews();                   // in the order of the match's players
std::vector<ObjView*> WithFollowers(ObjView& hero);  // the hero comes first

void ChangeFiguresShader(RoleShaderType type);  // of all heroes and followers
void SwitchSceneLighting(bool bEnable);

// Sends a command to one view, as the logic does.
template <class Command>
void CommandView(uint32_t nID, VoEventType type, const Command& command) {
    EventEngine::Instance().FireExecute(VoEventID::ObjView, type, nID, command, /*bFireAll=*/false);
}

}  // namespace VoView
