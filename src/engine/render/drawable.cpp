/*
 * Decides what a view gets to draw. Layer names become bits, and a view tests world boxes against
 * its clip matrix. A Renderer joins the graphics' drawables while it is enabled, and for each
 * camera view that includes its layer it hands a half-filled Draw to the derived class. It also
 * tracks which materials are its own copies, so that a change to one stays with one renderer.
 */
#include "engine/render/drawable.h"

#include <glm/gtc/matrix_access.hpp>

#include "engine/assets/settings.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"

namespace VoEngine {

LayerMask LayerMask::Of(std::initializer_list<std::string_view> names) {
    LayerMask mask{0};
    for (const std::string_view name : names)
        if (const int layer = Engine::Instance().LayerNamed(name); layer >= 0) mask.bits |= 1u << layer;
    return mask;
}

void LayerMask::Declare(Settings& settings, std::string_view name) {
    if (!settings.IsReading()) return settings.Add(name, bits);
    const auto names = settings.Shorthand<std::vector<std::string>>(name);
    if (!names) return;
    // The default has all bits set, so it is emptied before the named layers are added. Without
    // the setting the mask stays as it was.
    bits = 0;
    for (const std::string& each : *names) {
        settings.Expect(Of({each}).bits != 0, name, "Default, UI or names from Layers.values");
        bits |= Of({each}).bits;
    }
}

// The box is hidden if it lies wholly behind one of the six planes around the view.
bool View::Sees(const Box& worldBounds) const {
    const auto& [center, half] = worldBounds;
    for (int axis = 0; axis < 3; ++axis) {
        for (const float side : {-1.f, 1.f}) {
            // A point is inside while w + x, w - x and so on are at least 0, so each plane is the
            // matrix's last row plus or minus another row. It needs no normalising, because only
            // the sign of the sum counts.
            const glm::vec4 plane = glm::row(worldToClip, 3) + side * glm::row(worldToClip, axis);
            const float reach = Dot({std::abs(plane.x), std::abs(plane.y), std::abs(plane.z)}, half);
            if (Dot({plane.x, plane.y, plane.z}, center) + plane.w + reach < 0) return false;
        }
    }
    return true;
}

float View::ShareOfHeight(const Box& worldBounds) const {
    const auto& [center, half] = worldBounds;
    const glm::vec4 up = glm::row(worldToClip, 1);
    const float depth = (worldToClip * glm::vec4(center.x, center.y, center.z, 1)).w;
    // In the screen view, 720 pixels high, `up` has length 2/720 and depth is 1: a half diagonal
    // of 36 gives 0.1, as 72 of 720 pixels should. A centre at or behind the eye counts as full
    // height.
    return depth > 0 ? Length(half) * Length(Vector3{up.x, up.y, up.z}) / depth : 1;
}

void Renderer::SetMaterial(std::shared_ptr<Material> material) {
    m_material = std::move(material);
}

// A copy stays this renderer's own when it is taken off and put on again later.
bool Renderer::HasOwnMaterial() const {
    // Expired entries lock to null, so without the first test a missing material would match one
    // of them.
    return m_material && std::ranges::count(m_ownCopies, m_material, &std::weak_ptr<Material>::lock) > 0;
}

const std::shared_ptr<Material>& Renderer::OwnMaterial() {
    if (!m_material || HasOwnMaterial()) return m_material;
    m_material = m_material->Copy();
    std::erase_if(m_ownCopies, [](const auto& copy) { return copy.expired(); });
    m_ownCopies.emplace_back(m_material);
    return m_material;
}

void Renderer::Declare(Settings& settings) {
    settings.Add("material", m_material);
    settings.Add("sortingOrder", mSortingOrder);
    settings.AddDerived(m_ownCopies);
}

// The copy of a renderer must not share a material that the original goes on changing as its own.
void Renderer::OnSettingsFilled() {
    // Must be asked before the list is cleared, as the list is what tells an own copy from a
    // shared material.
    const bool isOriginalsOwn = HasOwnMaterial();
    m_ownCopies.clear();
    if (isOriginalsOwn) OwnMaterial();
}

void Renderer::OnEnable() {
    m_place.Join(TheGraphics().Drawables(), *this);
}

void Renderer::OnDisable() {
    m_place.Leave();
}

void Renderer::AddDraws(const View& view, DrawList& draws) {
    const int layer = Object().Layer();
    if (view.camera && m_material && view.layers.Has(layer))
        Complete(view, {.material = m_material.get(), .sortingOrder = mSortingOrder, .layer = layer}, draws);
}

}  // namespace VoEngine
