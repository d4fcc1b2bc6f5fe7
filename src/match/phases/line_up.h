#pragma once

#include <cstdint>

#include "base/events/view_commands.h"
#include "base/math/vector.h"
#include "world/types.h"

// How the phases of play put heroes and balls in their places. A place is read from a table: its x and z are in logic
// units, and its y is the angle that a hero faces there, in thousandths of a degree.

namespace VoWorld {

class Dungeon;

void PlayAnim(const Obj& obj, ObjAnimType type);
void ShowBorn(const Obj& obj);
void Put(const Obj& obj, const Vector3& place, int32_t angle);
// Moves an object's view to the place at once, so that it isn't seen gliding there.
void PutView(const Dungeon& match, uint32_t nID, const Vector3& place);
// The heroes take the places of their side for the preview or the kick-off, in the order of the match's players.
void PlaceHeroes(const Dungeon& match, bool isPreview, bool withFollowers);

}  // namespace VoWorld
