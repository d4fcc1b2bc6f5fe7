// What ClientLogin fetches over HTTP.

#include <algorithm>
#include <cctype>
#include <functional>
#include <iterator>
#include <utility>

#include "base/guarded_call.h"
#include "base/log.h"
#include "base/text/convert.h"
#include "base/text/xml.h"
#include "net/clients/login.h"
#include "platform/http.h"

namespace VoNet {

namespace {

// 1 << 20 is 1,048,576. Each request here is made with this limit.
constexpr size_t longestDocument = size_t{1} << 20;

// The url and the handler are taken by value, because they must live in the coroutine while it
// waits. The request lives there too, which keeps the reference in the wait condition valid. The
// handler gets a reference to the response and must copy what it wants to keep.
Task FetchDocument(std::string url, std::function<void(const HttpResponse&)> handle) {
    HttpRequest request(url, longestDocument);
    co_await Until{[&request] { return request.IsDone(); }};
    handle(request.Response());
}

// Logs a failed transfer or a wrong status, each with its own pattern. Returns true when there was neither.
bool CheckResponse(const HttpResponse& response, std::string_view errorPattern, std::string_view statusPattern) {
    if (!response.error.empty())
        TRACE::LogError(errorPattern, response.error);
    else if (!response.IsOK())
        TRACE::LogError(statusPattern, response.responseCode);
    return response.IsOK();
}

void FireLoginEvent(VoEventType type) {
    EventEngine::Instance().FireExecute(VoEventID::Login, type);
}

// Throws for a text that is no XML or has no root.
void LoadDocument(VoXMLReader& reader, const char* name, const std::string& text) {
    reader.Load(name, text, 0);
    if (!reader.mRootNode) reader.Refuse({}, nullptr, "the element \"root\"", "none");
}

void ExpectElement(const VoXMLReader& reader, pugi::xml_node node) {
    // The children of a node include its texts, so stray text between the entries is refused here
    // and not read as an entry without attributes.
    if (node.type() != pugi::node_element) reader.Refuse(node.parent(), nullptr, "only elements", "a text");
}

// Turns each backslash followed by an n into a real line break. For the four characters a, \, n, b
// the find gives 1: "a" and a break are appended, three characters are removed, and the "b" that
// remains is appended at the end.
std::string WithLineBreaks(std::string_view text) {
    std::string lines;
    for (size_t at = text.find("\\n"); at != text.npos; at = text.find("\\n")) {
        lines.append(text.substr(0, at)) += '\n';
        text.remove_prefix(at + 2);
    }
    return lines.append(text);
}

bool SaysTrue(std::string_view text) {
    // The whole text must match, in any case: "True" counts, while "1" or "true " doesn't. The
    // character is taken as unsigned, because std::tolower is undefined for other negative values
    // than EOF.
    return std::ranges::equal(text, std::string_view("true"), {}, [](unsigned char c) { return std::tolower(c); });
}

SNoticeInfo ReadNotice(const VoXMLReader& reader, pugi::xml_node notice) {
    ExpectElement(reader, notice);
    // A missing element throws, so a notice joins the list complete or not at all.
    const auto child = [&](const char* name) {
        if (!notice.child(name)) reader.Refuse(notice, nullptr, Format("the element \"{0}\"", name), "none");
        return notice.child(name);
    };
    // These views point into the document, which goes with its reader, so the strings made from
    // them below are what the notice keeps.
    const std::vector<std::string_view> channels = Split(notice.attribute("channelID").value(), ';');
    SNoticeInfo info;
    info.nType = static_cast<ServerNoticeType>(reader.GetInt(child("type")));
    info.szButton = reader.GetString(child("button"));
    info.szTitle = reader.GetString(child("title"));
    info.szContent = WithLineBreaks(reader.GetString(child("content")));
    info.szChanneIDAry.assign(channels.begin(), channels.end());
    return info;
}

// Hands a document to the scripts as it is. `name` is for the log, `key` for the UI refresh.
Task FetchForScripts(std::string url, const char* name, const char* key) {
    // The handler owns a copy of the name but keeps only the pointer of the key, so the key must
    // outlive the fetch, as the literals passed below do.
    return FetchDocument(std::move(url), [name = std::string(name), key](const HttpResponse& response) {
        if (CheckResponse(response, name + "  error code is {0}", name + " webRequest.responseCode  code is {0}"))
            VoHelper::FreshUI({key, response.data});
    });
}

}  // namespace

Task ClientLogin::RequestServerXML(std::string noticeUrl) {
    return FetchDocument(std::move(noticeUrl), [this](const HttpResponse& response) {
        if (!CheckResponse(response, "LoginClient::RequestServerXML  error code is {0}",
                           "LoginClient::RequestServerXML webRequest.responseCode  code is {0}")) {
            FireLoginEvent(VoEventType::Login_NoticeError);
            return Track(MobAnalyEnum::GET_NOTICE_ERROR);
        }
        // The old notices go only after a good response, so a failed fetch leaves them in place.
        mNoticeList.clear();
        // This counts the transfer, whether or not the document can then be read.
        Track(MobAnalyEnum::GET_NOTICE_SUCCESS);
        if (GuardedCall("LoginClient", "RequestServerXML", [&] { ReadNotices(response.data); }))
            FireLoginEvent(VoEventType::Login_Notice);
    });
}

void ClientLogin::ReadNotices(const std::string& text) {
    VoXMLReader reader;
    LoadDocument(reader, "notices", text);
    // The flag is only ever raised here. A later document without it doesn't lower it; Release
    // does.
    if (SaysTrue(reader.GetString(reader.mRootNode, "showNotice"))) bShowNotice = true;
    // Notices are added one by one, so if the third of five is malformed, the first two stay in
    // the list.
    for (const pugi::xml_node notice : reader.mRootNode.children())
        mNoticeList.push_back(ReadNotice(reader, notice));
}

Task ClientLogin::RequestServerListXML(std::string url) {
    // A failed transfer never reaches ReadServerList, so the previous agentIP stays.
    return FetchDocument(std::move(url), [this](const HttpResponse& response) {
        if (!CheckResponse(response, "LoginClient::RequestServerListXML  error code is {0}",
                           "LoginClient::RequestServerListXML  webRequest.responseCode is {0}"))
            FireLoginEvent(VoEventType::Login_ServerListError);
        else if (GuardedCall("LoginClient", "RequestServerListXML", [&] { ReadServerList(response.data); }))
            FireLoginEvent(VoEventType::Login_ServerList);
    });
}

void ClientLogin::ReadServerList(const std::string& text) {
    VoXMLReader reader;
    LoadDocument(reader, "server list", text);
    const pugi::xml_node list = reader.mRootNode.child("url");
    if (!list) return TRACE::LogError("The server list has no element <url>");
    // The list gets its full length first, with one blank entry for each child, so that each entry
    // below has a slot to write to.
    agentIP.assign(static_cast<size_t>(std::distance(list.begin(), list.end())), {});
    auto agent = agentIP.begin();
    for (const pugi::xml_node entry : list.children()) {
        // The port has to fit into 16 bits: "7000" becomes 7000, while "70000" is above 65535 and
        // becomes 0.
        ExpectElement(reader, entry);
        *agent++ = {reader.GetString(entry, "ip"), ToNumber<uint16_t>(reader.GetString(entry, "port")).value_or(0)};
    }
}

// A failure is only logged. Unlike the notices and the server list, this fetch has no error event,
// so the scripts just see no refresh.
Task ClientLogin::WeChatBindingUrl(std::string url) {
    return FetchForScripts(std::move(url), "ClientLogin::WeChatBindingUrl", "WeChatBinding");
}

Task ClientLogin::WeChatSendTimeUrl(std::string url) {
    return FetchForScripts(std::move(url), "ClientLogin::WeChatSendTime", "WeChatSendTime");
}

}  // namespace VoNet
