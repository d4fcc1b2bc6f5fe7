/*
 * Writes packets from scripts through NetUtil and checks the bytes that a fake network records.
 * The write calls append to one shared body, a send passes it on without emptying it, and Clear
 * starts a new one. Init must come first, and a message leaves only if the link of its send
 * function is open.
 */
#include "app/facade/facade_bench.h"
#include "app/facade/net_util.h"
#include "support/net/fake_network.h"

namespace VoApp {
namespace {

using namespace VoNet;

class ScriptPackets : public testing::Test {
protected:
    ScriptPackets() { NetUtil::Init(); }
    ~ScriptPackets() override { NetUtil::Release(); }

    FakeNetwork network;
    FacadeBench scripts;
};

TEST_F(ScriptPackets, WritesEachTypeOfField) {
    network.Open(NetClientID::Base);
    // Numbers go out with the low byte first, so 0x8102 becomes 2, 0x81. 9223372036854775809 is
    // given as text because a Lua number would lose its last digit. A U8 string has one length
    // byte, so 300 bytes are cut to 255 and the body is 256 long.
    const std::pair<const char*, std::vector<uint8_t>> cases[] = {
        {"Clear()", {}},
        {"WriteByte(200)", {200}},
        {"WriteSbyte(-1)", {0xFF}},
        {"WriteShort(-2)", {0xFE, 0xFF}},
        {"WriteUshort(0x8102)", {2, 0x81}},
        {"WriteInt(-2)", {0xFE, 0xFF, 0xFF, 0xFF}},
        {"WriteUint(0x81020304)", {4, 3, 2, 0x81}},
        {"WriteLong(-2)", {0xFE, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF, 0xFF}},
        {"WriteUlong('9223372036854775809')", {1, 0, 0, 0, 0, 0, 0, 0x80}},
        {"WriteFloat(1)", {0, 0, 0x80, 0x3F}},
        {"WriteDouble(1)", {0, 0, 0, 0, 0, 0, 0xF0, 0x3F}},
        {"WriteBool(true)", {1}},
        {"WriteU8String('ab')", {2, 'a', 'b'}},
        {"WriteU8String(string.rep('\\255', 300))", std::vector<uint8_t>(256, 255)},
        {"WriteU16String('')", {0, 0}},
    };
    for (const auto& [call, body] : cases) {
        scripts.Run(std::string("NetUtil.Clear() NetUtil.") + call + " NetUtil.SendMsg(VoNet.MSGID.Clt_G_LuaRequest)");
        EXPECT_EQ(network.mSent.back().body, body) << call;
    }
}

TEST_F(ScriptPackets, EachSendTakesItsLinkAndKeepsTheBody) {
    scripts.Run("NetUtil.WriteByte(1) NetUtil.SendBattleMsg(VoNet.MSGID.Clt_B_Praise)");
    // The link is closed and nothing is sent, but the byte 1 stays in the body and so leads all
    // the bodies below.
    EXPECT_TRUE(network.mSent.empty());

    for (const NetClientID link : {NetClientID::Login, NetClientID::Base, NetClientID::Combat})
        network.Open(link);
    scripts.Run(
        "NetUtil.SendLoginMsg(VoNet.MSGID.Clt_L_Login) NetUtil.SendMsg(VoNet.MSGID.Clt_G_Login)\n"
        "NetUtil.WriteByte(2) NetUtil.SendBattleMsg(VoNet.MSGID.Clt_B_Praise)");
    using testing::ElementsAre, testing::FieldsAre;
    EXPECT_THAT(network.mSent, ElementsAre(FieldsAre(NetClientID::Login, MSGID::Clt_L_Login, ElementsAre(1)),
                                           FieldsAre(NetClientID::Base, MSGID::Clt_G_Login, ElementsAre(1)),
                                           FieldsAre(NetClientID::Combat, MSGID::Clt_B_Praise, ElementsAre(1, 2))));
}

TEST_F(ScriptPackets, RefusesWhatItCannotSend) {
    scripts.ExpectErrors({{"NetUtil.WriteByte(256)", "from 0 to 255"}, {"NetUtil.SendMsg(82)", "MSGID"}});
    NetUtil::Release();
    scripts.ExpectErrors({{"NetUtil.Clear()", "Init"}, {"NetUtil.SendMsg(VoNet.MSGID.Clt_G_Login)", "Init"}});
}

}  // namespace
}  // namespace VoApp
