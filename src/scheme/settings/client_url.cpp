/*
 * Loads the start-up addresses from the first source that gives any: the file in the persistent
 * folder, the text set by the program, or the packaged table. ReadOwnFile returns a whole set or
 * nothing, and OnXMLLoad turns to the packaged document only on nothing. The store pages come from
 * that document in either case.
 */
#include "scheme/settings/client_url.h"

#include <optional>

#include "base/log.h"
#include "base/settings.h"
#include "platform/files.h"

namespace VoScheme {
namespace {

// Downloads follow these addresses, and anyone who can write to the folder can choose them.
void ExpectWebAddress(const std::string& url) {
    // An empty address passes. The prefix is compared case by case, so a scheme in capitals is
    // refused.
    if (!url.empty() && !url.starts_with("http://") && !url.starts_with("https://"))
        throw CellError("an http or https address", url);
}

std::optional<SScpClientURL> ReadOwnFile() {
    const std::string path = PersistentFolder() + "/ClientURL.xml";
    const bool isRead = GlobalConfig::Instance().ReadClientURLFile && IsFile(path);
    const auto text = isRead ? ReadWholeFile(path) : std::nullopt;
    if (text)
        TRACE::Log("Read ClientURL From:{0}", path);
    else if (SchemeClientURL::mGivenText.empty())
        return std::nullopt;
    try {
        VoXMLReader reader;
        reader.Load(path, text.value_or(SchemeClientURL::mGivenText), 0);
        SScpClientURL urls;
        ReadAttributes(reader, reader.mRootNode, urls);
        for (const std::string& url : {urls.szNoticeURL, urls.szServerListURL, urls.szDDABURL})
            ExpectWebAddress(url);
        // This set replaces the packaged one as a whole: an address left out here is not filled in
        // from the packaged text.
        return urls;
    } catch (const CellError& error) {
        TRACE::LogError("{0}: using the packaged addresses", error.what());
        return std::nullopt;
    }
}

}  // namespace

const Attributes<SScpClientURL> SScpClientURL::attributes = {
    {"Notice", nullptr, &SScpClientURL::szNoticeURL},
    {"ServerList", nullptr, &SScpClientURL::szServerListURL},
    {"DDAB", "android", &SScpClientURL::szDDABURL},
    {"DDAB", "allowHttp", &SScpClientURL::bAllowHttp},
};

std::string SScpClientURL::ToString() const {
    return Format("szNoticeURL:{0} szServerListURL:{1} szDDABURL:{2}", szNoticeURL, szServerListURL, szDDABURL);
}

bool SchemeClientURL::OnXMLLoad(const VoXMLReader& reader, int32_t) {
    if (auto own = ReadOwnFile()) {
        mClientURL = std::move(*own);
    } else {
        mClientURL = {};
        ReadAttributes(reader, reader.mRootNode, mClientURL);
    }
    // A second load would otherwise keep operators that the new text no longer names. If an
    // operator appears twice, the later url wins.
    mAppURL.clear();
    for (const pugi::xml_node store : reader.mRootNode.child("Stores").children())
        mAppURL[reader.GetString(store, "operator")] = reader.GetString(store, "url");
    TRACE::Log("{0}", mClientURL.ToString());
    return true;
}

}  // namespace VoScheme
