/*
 * Loads the behaviour trees of the AIs on demand and builds them in steps. The CSV gives the name
 * of the text for an id; LoadAI has the SchemeManager load that text, which comes back through
 * Load and OnXMLLoad and joins the queue m_AILoadList. LoadAI then completes the tree at once, or
 * Update does so over several calls. Either way the store is told to Finish and AILoadDone fires.
 */
#include "scheme/play/ai.h"

#include <algorithm>

#include "base/events/event.h"
#include "base/log.h"
#include "scheme/manager.h"

namespace VoScheme {
namespace {

void FireDone(uint32_t nAIID) {
    EventEngine::Instance().FireExecute(VoEventID::Scp, VoEventType::AILoadDone, nAIID, nullptr, true);
}

}  // namespace

const Columns<SScpAI> SScpAI::columns = {
    {0, &SScpAI::nID},
    {1, &SScpAI::szName},
};

bool SchemeAI::LoadAI(uint32_t nAIID, bool atOnce) const {
    IBTCenter* store = SchemeManager::Instance().mBTCenter;
    if (!store) return false;  // without an IBTCenter nothing could run the tree
    if (nAIID == 0) {
        TRACE::LogError("SchemeAI：：LoadAI AIID必须大于0，nID={0}", nAIID);
        return false;
    }
    if (!store->HasBT(nAIID)) {
        const SScpAI* row = Get(nAIID);
        if (!row) {
            TRACE::LogError("SchemeAI：：LoadAI 没有找到对应的AI配置，nID={0}", nAIID);
            return false;
        }
        // The id travels as extendParam and comes back as the tag in OnXMLLoad, where it names the
        // tree.
        if (!SchemeManager::Instance().Load(ID, row->szName, KySchemeType::XML, nullptr, static_cast<int32_t>(nAIID))) {
            TRACE::LogError("SchemeAI：：LoadAI 没有找到对应的AI配置，nID={0}, szName={1}", nAIID, row->szName);
            return false;
        }
    }
    auto tree = Find(nAIID);
    // A tree that the store has and that isn't queued needs no more nodes, so AILoadDone fires
    // right away.
    if (tree != m_AILoadList.end()) {
        if (!atOnce) return true;  // AILoadDone fires once the last node is added
        while (!IsWhole(*tree))
            AddChildren(*tree);
        m_AILoadList.erase(tree);
        store->Finish(nAIID);
    }
    FireDone(nAIID);
    return true;
}

bool SchemeAI::Load(const std::string& szName, const std::string& szContent, KySchemeType nType, int32_t extendParam) {
    // CSV is the list of AIs; other types are read as the XML of one tree.
    if (nType == KySchemeType::CSV) return TableByKey::Load(szName, szContent, nType, extendParam);
    return SchemeEngine::Instance().LoadXML(szName, szContent, *this, extendParam);
}

bool SchemeAI::OnCSVLoad(const CSVReader& reader, int32_t tag) {
    if (SchemeManager::Instance().mBTCenter) SchemeManager::Instance().mBTCenter->Create();
    return TableByKey::OnCSVLoad(reader, tag);
}

bool SchemeAI::OnXMLLoad(const VoXMLReader& reader, int32_t tag) {
    SAILoadNode tree;
    tree.nID = static_cast<uint32_t>(tag);
    tree.text = ReadTree(reader);
    // Keeps an id in the queue at most once, so Find can't return an outdated tree.
    if (auto before = Find(tree.nID); before != m_AILoadList.end()) m_AILoadList.erase(before);
    tree.root = SchemeManager::Instance().mBTCenter->CreateRootNode(tree.nID, tree.text[0].nType);
    // nodes runs parallel to text: nodes[i] is built from text[i], with the root at 0.
    tree.nodes.push_back(tree.root.get());
    m_AILoadList.push_back(std::move(tree));
    if (mKyU_ID == 0) UpdateCenter::Instance().Push(*this);
    return true;
}

bool SchemeAI::Update() {
    int32_t count = 0;
    while (!m_AILoadList.empty()) {
        SAILoadNode& tree = m_AILoadList.front();
        // Copied, because tree is gone after pop_front.
        const uint32_t nID = tree.nID;
        // The store may have dropped the tree meanwhile: then nobody waits for it any more.
        const bool isWanted = SchemeManager::Instance().mBTCenter->HasBT(nID);
        while (isWanted && !IsWhole(tree)) {
            // The limit counts calls of AddChildren and is shared by all trees of one Update. A
            // tree cut off here stays in front and goes on next time.
            if (count++ == MAX_LOAD_COUNT) return true;
            AddChildren(tree);
        }
        m_AILoadList.pop_front();
        if (!isWanted) continue;
        SchemeManager::Instance().mBTCenter->Finish(nID);
        FireDone(nID);
    }
    return false;
}

std::deque<SchemeAI::SAILoadNode>::iterator SchemeAI::Find(uint32_t nAIID) const {
    return std::ranges::find(m_AILoadList, nAIID, &SAILoadNode::nID);
}

// Adds all children of the next node that has some.
void SchemeAI::AddChildren(SAILoadNode& tree) {
    IBTCenter& store = *SchemeManager::Instance().mBTCenter;
    // The first text without a node; there must be one. Siblings stand side by side: if texts 1 to
    // 3 have the parents 0, 0 and 1, one call adds 1 and 2, the next adds 3.
    size_t next = tree.nodes.size();
    const size_t parent = tree.text[next].parent;
    for (; next < tree.text.size() && tree.text[next].parent == parent; ++next) {
        SBTNodeText& node = tree.text[next];
        IBTNode* above = tree.nodes[parent];
        // A null node still takes its place, or the indices would shift; its children become null
        // too.
        tree.nodes.push_back(above ? store.AddNode(*above, tree.nID, node.nType, *node.init) : nullptr);
    }
}

}  // namespace VoScheme
