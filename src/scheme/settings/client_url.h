#pragma once

#include "scheme/reading/attributes.h"
#include "scheme/reading/table.h"

namespace VoScheme {

// The server addresses that the client needs first, at start-up.
struct SScpClientURL {
    std::string szNoticeURL;
    std::string szServerListURL;
    std::string szDDABURL;  // downloads of changed bundles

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

    SScpClientURL mClientURL;
};

}  // namespace VoScheme
