#pragma once

#include <deque>
#include <memory>

#include "base/update_center.h"
#include "scheme/play/behaviour_tree.h"
#include "scheme/reading/table.h"

namespace VoScheme {

// Which text of the bundle holds the behaviour tree of an AI id.
struct SScpAI {
    uint32_t nID = 0;
    std::string szName;

    static const Columns<SScpAI> columns;
};

// The trees themselves are loaded when a match asks for them, a few nodes a frame, into the store of the AI.
class SchemeAI : public TableByID<SchemeID::AI, SScpAI>, public IKyUpdate {
public:
    // (Scp, AILoadDone) with the AI id as its source tells that the tree is whole. False for an id that has none: no
    // event follows. Who can't wait for the frames asks for it `atOnce`.
    bool LoadAI(uint32_t nAIID, bool atOnce = false) const;

    bool Load(const std::string& szName, const std::string& szContent, KySchemeType nType,
              int32_t extendParam) override;
    bool OnCSVLoad(const CSVReader& reader, int32_t tag) override;
    bool OnXMLLoad(const VoXMLReader& reader, int32_t tag) override;
    bool Update() override;

private:
    static constexpr int32_t MAX_LOAD_COUNT = 10;  // nodes whose children are added in one frame

    // A tree on its way into the store.
    struct SAILoadNode {
        uint32_t nID = 0;
        SBTTreeText text;
        std::shared_ptr<IBTNode> root;
        std::vector<IBTNode*> nodes;  // those that are in the store, by their place in the text
    };

    std::deque<SAILoadNode>::iterator Find(uint32_t nAIID) const;
    static bool IsWhole(const SAILoadNode& tree) { return tree.nodes.size() == tree.text.size(); }
    static void AddChildren(SAILoadNode& tree);

    mutable std::deque<SAILoadNode> m_AILoadList;
};

}  // namespace VoScheme
