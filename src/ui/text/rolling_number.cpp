/*
 * Rolls a number towards its target in equal steps, each of which slides the digits that differ.
 * Change works out the step and starts DoJumpNumber, which passes each value to SetNumber; that
 * writes it into the spare Texts, and Slide swaps these with the shown ones. Without a tween
 * SetNumber writes the shown Texts directly and ends the roll. m_curNumber is the value reached,
 * m_targetNumber the one aimed at.
 */
#include "ui/text/rolling_number.h"

#include "engine/assets/settings.h"

namespace VoUI {

namespace {

constexpr const char* rollingRoutine = "DoJumpNumber";
constexpr float delayPerDigit = 0.008f;

}  // namespace

void KyJumpingNumberTextMono::Declare(Settings& settings) {
    settings.Add("mNormal", mNormal);
    settings.Add("mChange", mChange);
    settings.Require("mNormal");
    settings.Require("mChange");
    settings.Add("duration", duration);
    settings.Add("rollingDuration", rollingDuration);
}

void KyJumpingNumberTextMono::OnWake() {
    FindDigits();
    if (!m_digits.empty()) numberHeight = m_digits.front().shown->GetRectangle().Size().y;
}

// A roll ends when its screen closes, and would leave a number on its way.
void KyJumpingNumberTextMono::OnEnable() {
    if (m_curNumber != m_targetNumber) SetNumber(m_targetNumber, false);
}

void KyJumpingNumberTextMono::FindDigits() {
    if (!m_digits.empty()) return;
    // The last name is the units: with three children the order is "2", "1", "0", so that an index
    // in m_digits is a power of ten.
    for (int place = mNormal->ChildCount() - 1; place >= 0; --place) {
        const std::string name = std::to_string(place);
        m_digits.push_back({mNormal->GetAt<Text>(name), mChange->GetAt<Text>(name)});
    }
}

void KyJumpingNumberTextMono::RollTo(int32_t value) {
    if (value != m_targetNumber) Change(m_curNumber, value);
}

void KyJumpingNumberTextMono::Change(int32_t from, int32_t to) {
    if (from == m_curNumber && to == m_targetNumber) return;
    if (!IsRunning()) return SetNumber(to, false);
    m_curNumber = from;
    m_targetNumber = to;
    // With the defaults this is 20 steps, so 0 to 1000 goes by 50. A difference under 20 is cut to
    // a step of 0, which arrives at once.
    const float steps = duration > 0 && rollingDuration > 0 ? duration * (1 / rollingDuration) : 1;
    StopRoutine(rollingRoutine);
    StartRoutine(rollingRoutine,
                 DoJumpNumber(static_cast<int64_t>((static_cast<double>(to) - from) / std::max(steps, 1.f))));
}

Task KyJumpingNumberTextMono::DoJumpNumber(int64_t step) {
    for (;;) {
        // The difference of two int32_t values may not fit in one, hence the 64 bits.
        const bool arrives = step == 0 || std::abs(int64_t{m_targetNumber} - m_curNumber) <= std::abs(step);
        m_curNumber = arrives ? m_targetNumber : static_cast<int32_t>(m_curNumber + step);
        SetNumber(m_curNumber, true);
        if (arrives) break;
        co_await Seconds(rollingDuration);
    }
    // The copy keeps the function alive if it assigns OnComplete while it runs.
    if (const auto tell = OnComplete) tell();
}

void KyJumpingNumberTextMono::SetNumber(int32_t v, bool isTween) {
    FindDigits();  // a script may set it before its screen first opens
    // Slides of the step before must be over before Slide places the same Rectangles again. The
    // list is emptied first.
    for (const Tween& slide : std::exchange(m_tweener, {}))
        slide.Complete();
    if (!isTween) {
        // The next roll must begin at what is shown.
        m_curNumber = m_targetNumber = v;
        StopRoutine(rollingRoutine);
    }
    const std::string text = std::to_string(v);
    for (size_t place = 0; place < m_digits.size(); ++place) {
        Digit& digit = m_digits[place];
        (isTween ? digit.spare : digit.shown)
            ->SetText(place < text.size() ? text.substr(text.size() - 1 - place, 1) : "");
        if (isTween) Slide(digit, static_cast<float>(place) * delayPerDigit);
    }
}

void KyJumpingNumberTextMono::Slide(Digit& digit, float delay) {
    Rectangle& shown = digit.shown->GetRectangle();
    Rectangle& spare = digit.spare->GetRectangle();
    const float x = spare.AnchoredPosition().x;
    spare.SetAnchoredPosition({x, -numberHeight});
    shown.SetAnchoredPosition({x, 0});
    // An equal digit stays put and isn't swapped, so its spare waits below.
    if (digit.shown->GetText() == digit.spare->GetText()) return;
    // Higher places start later but all end together: place 3 waits 0.024 s and slides for 0.026 s
    // of the default 0.05 s.
    m_tweener.push_back(Tween::AnchoredPosition(shown, {x, numberHeight}, rollingDuration - delay).SetDelay(delay));
    m_tweener.push_back(Tween::AnchoredPosition(spare, {x, 0}, rollingDuration - delay).SetDelay(delay));
    std::swap(digit.shown, digit.spare);
}

}  // namespace VoUI
