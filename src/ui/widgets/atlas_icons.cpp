/*
 * Loads an atlas on demand and shows a picture from it once it is there. The icon and the emoji
 * component each own a HeldAtlas, whose callback leads back into them, either from within Load or
 * later from the event. Whatever the callback reads must therefore be set before Load is called.
 * HeldAtlas holds one reference to its node and gives it back on Release.
 */
#include "ui/widgets/atlas_icons.h"

#include <utility>

#include "base/log.h"
#include "engine/assets/settings.h"
#include "media/resource/path_finder.h"
#include "scheme/manager.h"
#include "ui/widgets/atlas_image.h"

namespace VoUI {

void HeldAtlas::Load(const std::shared_ptr<const SScpResLoad>& row) {
    // The same atlas is kept, so another icon from it needs no new load. If it is still loading,
    // the subscription made earlier serves the new request too.
    if (!m_AssetsNode || m_AssetsNode->mResLoadData().nID != row->nID) {
        Release();
        m_AssetsNode = UIAssetsManager::Instance().CreateAssetsNode(row, false);
        if (!m_AssetsNode) return;
        m_AssetsNode->AddRef();
        if (m_AssetsNode->mLoadStatus() != LoadStatus::Success)
            m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Resource, VoEventType::ResLoadDone, row->nID);
    }
    if (m_AssetsNode->mLoadStatus() == LoadStatus::Success) m_show();
}

void HeldAtlas::Release() {
    // Without this, the event of an atlas given up could still call m_show.
    m_subscriptions.Clear();
    // The exchange leaves null behind, so a second Release, as from OnDestroy and then the
    // destructor, doesn't drop the reference twice.
    if (const auto node = std::exchange(m_AssetsNode, nullptr)) node->RemoveRef();
}

bool HeldAtlas::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    m_show();
    return true;
}

// ---- Icons

void KyItemIconMono::SetItemWithID(uint32_t itemId) {
    const VoScheme::SScpItem* row = VoScheme::Scp<VoScheme::SchemeItem>().Get(itemId);
    if (!row) return TRACE::LogError("KyItemIconMono::SetItemWithScp 物品配置为空，物品ID为：{0}", itemId);
    if (row->nAtlasID == 0)
        return TRACE::LogError("KyItemIconMono::SetItemWithScp 没有找到对应的图片，物品ID为：{0}", itemId);
    SetItemWithScp(*row);
}

void KyItemIconMono::SetIconWith(const std::string& icon, uint32_t atlasId) {
    const auto row = VoMedia::VoResPathFinder::Instance().GetPathInfo(atlasId);
    if (!row) return TRACE::LogError("KyItemIconMono::SetIconWith not find resload info with resid = {0}", atlasId);
    // Set only after the atlas is known, so a failed call doesn't change the name that a pending
    // load will show.
    m_szIcon = icon;
    // This must precede Load, which may show the icon at once and enable the Image again.
    HideIfEmpty();
    m_atlas.Load(row);
}

void KyItemIconMono::SetImage() {
    if (!m_atlas.Name()) return TRACE::LogError("KyItemIconMono::SetImage m_AssetsNode is null");
    auto& image = Object().GetOrAdd<KyImage>();
    image.atlas = *m_atlas.Name();
    image.SetSprite(m_szIcon);
    // Now that the sprite has been set, this enables an Image that was hidden during the load, or
    // hides it if there is no such sprite.
    HideIfEmpty();
}

// An Image without a sprite would be a white square.
void KyItemIconMono::HideIfEmpty() const {
    if (auto* image = Object().Get<Image>()) image->SetEnabled(image->GetSprite() != nullptr);
}

// ---- Emojis

void KySpriteAnimation::SetEmoji(const VoScheme::SScpEmojiIcon* row) {
    if (!row) return TRACE::LogError("KySpriteAnimation::SetEmoji 表情配置为空了");
    if (row->nAtlasID == 0)
        return TRACE::LogError("KySpriteAnimation::SetEmoji 表情对应的图集没有，表情配置为：{0}", row->nAtlasID);
    const auto atlas = VoMedia::VoResPathFinder::Instance().GetPathInfo(row->nAtlasID);
    if (!atlas)
        return TRACE::LogError("KySpriteAnimation::SetEmoji not find resload info with resid = {0}", row->nAtlasID);
    m_Timer = 0;
    m_CurIndex = 1;
    // Stays off until SetSp, so that the new emoji's frames aren't sought while its atlas is on
    // the way.
    SetEnabled(false);
    // A copy, so the caller's row needn't outlive this call.
    m_EmojiIconData = *row;
    target().SetColor({1, 1, 1, 0});
    m_atlas.Load(atlas);
}

void KySpriteAnimation::SetSp(uint32_t index) {
    if (!m_atlas.Name() || !m_EmojiIconData) return TRACE::LogError("KySpriteAnimation::SetSp has no emoji to show");
    SetEnabled(true);
    target().SetColor({1, 1, 1, 1});
    const std::string& name = m_EmojiIconData->szName;
    // A single picture goes by the bare name, several by a number: "smile" with three frames has
    // smile_1 to smile_3.
    const std::string frame = m_EmojiIconData->nCount <= 1 ? name : Format("{0}_{1}", name, index);
    target().SetSprite(UIAssetsManager::Instance().GetSprite(*m_atlas.Name(), frame));
}

bool KySpriteAnimation::OnEventExecute() {
    SetSp(m_CurIndex);
    return true;
}

void KySpriteAnimation::OnFrame() {
    if (!m_EmojiIconData || m_EmojiIconData->nCount <= 1) return;
    m_Timer -= FrameTime::deltaTime;
    if (m_Timer > 0) return;
    m_Timer = updateInterval;
    // Counts from 1 and wraps: with three frames 1, 2, 3 and 1 again.
    m_CurIndex = m_CurIndex % m_EmojiIconData->nCount + 1;
    SetSp(m_CurIndex);
}

void KySpriteAnimation::Declare(Settings& settings) {
    settings.Add("updateInterval", updateInterval);
}

}  // namespace VoUI
