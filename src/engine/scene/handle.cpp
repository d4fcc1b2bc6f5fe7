/*
 * Lets handles notice that their object is gone: they share a counted anchor with it, whose target
 * the destructor clears, and the last user deletes it.
 */
#include "engine/scene/handle.h"

#include <stdexcept>

namespace VoEngine {

Referable::~Referable() {
    if (!m_anchor) return;
    m_anchor->target = nullptr;
    DropAnchor(m_anchor);
}

Referable::Anchor* Referable::TakeAnchor() {
    // The object itself is the first user, so the anchor lasts at least as long as it does.
    if (!m_anchor) m_anchor = new Anchor{this, 1};
    ++m_anchor->users;
    return m_anchor;
}

void Referable::DropAnchor(Anchor* anchor) {
    if (--anchor->users == 0) delete anchor;
}

void Referable::ThrowGone() {
    throw std::runtime_error("the object, component or asset was never set, or has been destroyed");
}

}  // namespace VoEngine
