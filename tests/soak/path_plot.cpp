/*
 * Turns the positions after each tick into SVG path commands, one path for each object id, and
 * lays the paths out as a sheet with two columns. AfterTick gathers while the match is played;
 * ToSVG changes nothing and may be called at any point after that. The size of the pitch comes
 * from the match itself, so at least one tick has to go before the drawing.
 */
#include "soak/path_plot.h"

#include <fmt/core.h>

#include "scheme/play/scenes.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"

namespace VoWorld {

namespace {

constexpr int32_t shortestStep = 300;
constexpr int32_t longestStep = 2000;  // an object that gets farther in one tick was put there, which draws no line
constexpr int32_t plotMargin = 3000;

}  // namespace

void PathPlot::AfterTick(const Dungeon& match) {
    const SScpScene& pitch = *match.mSceneScheme;
    m_pitchSize = {pitch.nRightX - pitch.nLeftX, pitch.nUpZ - pitch.nDownZ};
    for (const Obj* obj : *match.mObjManager) {
        const bool isBall = obj->mType == ObjType::Ball && !obj->mComProp->HasFlag(ObjFlagID::IsFakeBall);
        if (!isBall && obj->mType != ObjType::Role) continue;
        Path& path = m_paths[obj->mID];
        // SVG counts y downwards, so z is measured from the upper edge: with nUpZ at 5000, a z of
        // 2000 becomes 3000.
        const KyVector2 place{obj->mComBase->mPosition.x - pitch.nLeftX, pitch.nUpZ - obj->mComBase->mPosition.z};
        if (path.steps.empty()) {
            const auto player = match.mMatchPlayers.Get(obj->mID);
            path.title = isBall ? "ball" : player ? fmt::format("hero {}", player->nHeroID()) : "follower";
            path.szColour = isBall ? "#000000" : obj->mComCamp->IsHomeView() ? "#2050d0" : "#d02030";
        } else if (G::IsWithin(path.last, place, shortestStep)) {
            // last stays as it is, so that small moves add up: at 200 a tick straight ahead, every
            // second tick draws a line of 400.
            continue;
        }
        // The first point and one after a jump get M, which moves the pen without drawing.
        const bool isLine = !path.steps.empty() && G::IsWithin(path.last, place, longestStep);
        path.steps += fmt::format("{}{} {}", isLine ? 'L' : 'M', place.x, place.z);
        path.last = place;
    }
}

// The heroes come by user id, so each side has a column.
std::string PathPlot::ToSVG() const {
    const KyVector2 cell = m_pitchSize + KyVector2{2 * plotMargin, plotMargin};
    std::string plots;
    int32_t count = 0;
    for (const auto& [nID, path] : m_paths) {
        plots += fmt::format(
            "<g transform='translate({} {})'><text y='-500' font-size='1500'>{}</text>"
            "<rect width='{}' height='{}' fill='#f0fff0' stroke='#808080' stroke-width='100'/>"
            "<path d='{}' fill='none' stroke='{}' stroke-width='70' stroke-opacity='0.7'/></g>\n",
            count % 2 * cell.x + plotMargin, count / 2 * cell.z + plotMargin, path.title, m_pitchSize.x, m_pitchSize.z,
            path.steps, path.szColour);
        ++count;
    }
    // The rows are rounded up, so five paths take three rows. The extra margin leaves space below
    // the last one.
    return fmt::format(
        "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 {} {}' style='background:white'>\n{}</svg>\n", 2 * cell.x,
        (count + 1) / 2 * cell.z + plotMargin, plots);
}

}  // namespace VoWorld
