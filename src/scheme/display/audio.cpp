/*
 * Maps the columns of the two sound tables and picks the pitch for a sound. Two columns of
 * SScpAudio have their own readers: LenientNumbers for the interrupt list, and Pitch, which takes
 * the whole row because one cell fills two fields.
 */
#include "scheme/display/audio.h"

#include "base/math/random.h"

namespace VoScheme {
namespace {

// Parts that aren't numbers count as 0.
void LenientNumbers(const Cell& cell, std::vector<uint32_t>& field) {
    for (const std::string_view part : Split(cell.text, ';'))
        field.push_back(ToNumber<uint32_t>(part).value_or(0));
}

// "900;1100": from 0.9 to 1.1 times the sound's own pitch.
void Pitch(const Cell& cell, SScpAudio& row) {
    // An empty cell keeps the defaults of 1 and 1, which is the sound's own pitch.
    if (cell.text.empty()) return;
    const auto pair = SplitPair(cell.text, ';');
    // The lines below read the pair, so they rely on Refuse not returning.
    if (!pair) cell.Refuse("the lowest and the highest pitch, in thousandths: 900;1100");
    row.fPitchMin = ToNumber<float>(pair->first).value_or(0) / 1000;
    row.fPitchMax = ToNumber<float>(pair->second).value_or(0) / 1000;
}

}  // namespace

const Columns<SScpAudio> SScpAudio::columns = {
    {0, &SScpAudio::nID},
    {1, &SScpAudio::nResID},
    {2, &SScpAudio::fVolumeCorrection},
    {3, &SScpAudio::bIsLoop},
    {4, &SScpAudio::nMaxDistance},
    {5, &SScpAudio::nMinDistance},
    {6, &SScpAudio::nRelationID},
    {7, &SScpAudio::fRelationTime},
    {8, &SScpAudio::szInterruptList, LenientNumbers},
    {9, &SScpAudio::bIsLocalClient},
    {10, &SScpAudio::fSpatialBlend},
    {11, &SScpAudio::bMuscie},
    {12, &SScpAudio::ntype},
    {13, Pitch},
};

// With bounds 0.9 and 1.1, a draw of 0.5 gives 0.9 + 0.2 * 0.5 = 1.0. Equal bounds give the same
// pitch for every draw.
float SScpAudio::PitchValue() const {
    return fPitchMin + (fPitchMax - fPitchMin) * static_cast<float>(ClientChance().Real1());
}

const Columns<SScpTipsAudio> SScpTipsAudio::columns = {
    {0, &SScpTipsAudio::nID},
    {1, &SScpTipsAudio::nResID},
};

}  // namespace VoScheme
