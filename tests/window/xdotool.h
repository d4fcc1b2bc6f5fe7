#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <string>

#include "engine/engine.h"

// Sends real events through the display.
inline void Xdotool(const std::string& arguments) {
    EXPECT_EQ(std::system(("xdotool " + arguments).c_str()), 0) << arguments;
}

// Ends a test whose events never arrive.
class Deadline : public VoEngine::Component {
    void OnFrame() override {
        if (VoBase::FrameTime::realtimeSinceStartup < m_end) return;
        ADD_FAILURE() << "what the player did never arrived";
        VoEngine::Engine::Instance().Quit();
    }

    double m_end = VoBase::FrameTime::realtimeSinceStartup + 120;
};
