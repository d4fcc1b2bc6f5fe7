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

// This table only names the behaviour trees. A tree is loaded into the IBTCenter when a match asks for it, a few nodes
// in each frame.
class SchemeAI : public TableByID<SchemeID::AI, SScpAI>, public IKyUpdate {
public:
    // Starts to load a tree, and fires (Scp, AILoadDone) with the AI id as its source when the tree is complete.
    // Returns false, and fires nothing, for an id without a tree. With `atOnce` the whole tree is loaded in this call.
    bool LoadAI(uint32_t nAIID, bool atOnce = false) const;

    bool Load(const std::string& szName, const std::string& szContent, KySchemeType nType,
              int32_t extendParam) override;
    bool OnCSVLoad(const CSVReader& reader, int32_t tag) override;
    bool OnXMLLoad(const VoXMLReader& reader, int32_t tag) override;
    bool Update() override;

private:
    static constexpr int32_t MAX_LOAD_COUNT = 10;  // nodes whose children are added in one frame

    // A tree that is still being added to the IBTCenter.
    struct SAILoadNode {
        uint32_t nID = 0;
        SBTTreeText text;
        std::shared_ptr<IBTNode> root;
        std::vector<IBTNode*> nodes;  // the nodes added so far, by their index in `text`
    };

    std::deque<SAILoadNode>::iterator Find(uint32_t nAIID) const;
    static bool IsWhole(const SAILoadNode& tree) { return tree.nodes.size() == tree.text.size(); }
    static void AddChildren(SAILoadNode& tree);

    mutable std::deque<SAILoadNode> m_AILoadList;
};

}  // namespace VoScheme
