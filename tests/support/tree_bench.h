#pragma once

#include <stdexcept>
#include <string>

#include "base/text/format.h"
#include "scheme/play/ai.h"
#include "support/match_bench.h"
#include "world/control/ai_component.h"

namespace VoWorld {

// A match whose heroes run trees that the test writes.
struct TreeBench : MatchBench {
    static constexpr uint32_t nTreeID = 900;

    using MatchBench::MatchBench;

    // Begins to load a tree under nTreeID. text is the element of its root node.
    static void BeginTree(const std::string& text) {
        if (!SchemeManager::Instance().LoadText(SchemeID::AI, "tree", "<root>" + text + "</root>", KySchemeType::XML,
                                                nTreeID))
            throw std::invalid_argument("no tree: " + text);
    }
    static void GiveTree(const Obj& hero, const std::string& text) {
        BeginTree(text);
        hero.mComAI->GuideResetAI(nTreeID);
    }

    static std::string Sequence(BTNodeType type, const std::string& content) {
        return Format("<Sequence type='{0}' flag='0'>{1}</Sequence>", type, content);
    }
    static std::string Action(BTActionFlagID flag, const std::string& attributes, const std::string& conditions = "") {
        return Format("<Action type='5' flag='{0}' {1}>{2}</Action>", flag, attributes, conditions);
    }
    static std::string Condition(BTConditionFlagID flag, const std::string& attributes) {
        return Format("<Condition type='4' flag='{0}' {1}/>", flag, attributes);
    }

    void BroadcastFace(uint32_t /*nUserID*/, uint32_t nFaceID) override { mFaces += std::to_string(nFaceID); }

    std::string mFaces;  // the ids of the emotes that were sent, one after the other
};

}  // namespace VoWorld
