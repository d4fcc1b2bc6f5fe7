#pragma once

#include <map>
#include <string>

#include "scheme/reading/attributes.h"
#include "scheme/reading/table.h"

namespace VoScheme {

// The server addresses that the client needs first, at start-up.
struct SScpClientURL {
    std::string szNoticeURL;
    std::string szServerListURL;
    std::string szDDABURL;    // downloads of changed bundles
    bool bAllowHttp = false;  // szDDABURL may be plain http, even for another machine

    std::string ToString() const;

    static const Attributes<SScpClientURL> attributes;
};

// One address of the downloaded server list.
struct SAgentIP {
    std::string szIP;
    int32_t nPort = 0;
};

// A file "ClientURL.xml" in the persistent folder goes before the packaged text, so that a device can be sent to other
// servers.
class SchemeClientURL : public XMLTable {
public:
    static constexpr SchemeID ID = SchemeID::ClientURL;

    bool OnXMLLoad(const VoXMLReader& reader, int32_t tag) override;

    // Counts as that file where there is none. A program that starts servers of its own sets it.
    static inline std::string mGivenText;

    SScpClientURL mClientURL;
    // The app's store pages, by the id of the platform's operator. They always come from the packaged text.
    std::map<std::string, std::string> mAppURL;
};

}  // namespace VoScheme
