/*
 * Writes a small asset folder and a bundle table into a temporary folder, runs PackContent over
 * both and checks the bundles that come back, or the complaint. The fixture's constructor writes
 * the shared assets, a test adds or removes files with Write and DeleteFile, and Pack writes the
 * table anew on each call, so one test can pack a changing folder several times. Two tests go on
 * to load a packed result through the engine and look at the clip or picture it yields.
 */
#include "packer/packer.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/sound/audio_source.h"
#include "support/engine/stage.h"
#include "support/temp_folder.h"

using namespace VoEngine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Key;

namespace {

struct PackerTest : testing::Test {
    PackerTest() {
        const std::string picture = R"(<svg width="4" height="4"/>)";
        Write("shared/Palette.values", R"(<Values gold="#ffcc00"/>)");
        Write("shared/Brass.material", R"(<Material shader="Shaders/Lit" _Color="$gold"/>)");
        Write("shared/Unused.svg", picture);
        Write("model/lamps/lamp.object",
              R"(<Object><MeshRenderer material="Brass"/><AudioSource clip="hum"/></Object>)");
        Write("model/street_lamp.object", R"(<Object base="lamp" scale="2"/>)");
        Write("audio/tone.sound", R"(<Sound><Layer name="main" length="0.1"/></Sound>)");
        Write("audio/hum.sound", R"(<Sound base="tone"><Layer name="main" pitch="100"/></Sound>)");
        Write("ui/icons/coin.svg", picture);
        Write("ui/icons/gem.svg", picture);
        Write("ui/frame.svg", picture);
        Write("ui/shop.object", R"(<Object><Object><Image sprite="coin"/></Object><Image sprite="frame"/></Object>)");
    }

    void Write(const std::string& name, const std::string& text) {
        const std::filesystem::path path = folder.path + "/assets/" + name;
        MakeFolder(path.parent_path());
        WriteFileAside(path, text);
    }

    // The rows come after four title lines, and each row has seven fields like the titles. The
    // last field holds the number of another row that this one builds on, or nothing.
    PackedContent Pack(const std::string& rows) {
        const std::string title = "a,b,c,d,e,f,g\n";
        WriteFileAside(folder.path + "/table.csv", title + title + title + title + rows);
        return PackContent(folder.path + "/table.csv", folder.path + "/assets");
    }

    TempFolder folder;
    Stage stage;
};

}  // namespace

// Row 4 names row 5, which names row 3, so the coin that shop shows is already open through
// icons.ab and is left out, even though row 5 itself has nothing to pack. Row 2 names no other
// row, so b.ab carries its own copy of the lamp and of all that the lamp uses.
TEST_F(PackerTest, ABundleGetsWhatItsAssetsNameUnlessThatIsOpenAnyway) {
    PackedContent packed = Pack(
        "1,lamp,1,ddab/model,a.ab,False,\n"
        "2,street_lamp,1,ddab/model,b.ab,False,\n"
        "3,icons,1,ddab/ui,icons.ab,False,\n"
        "4,shop,1,ddab/ui,shop.ab,False,5\n"
        "5,later,1,ddab/ui,later.ab,False,3\n"
        "6,lamp,1,ddab/audio,sounds.ab,False,\n"
        "7,gray,0,Materials,UISpriteGray,False,\n");
    // No file is called later, and lamp exists just as a model, which does not answer a row for
    // ddab/audio. Row 7 has a 0 in its third field and yields neither a bundle nor a missing
    // number.
    EXPECT_THAT(packed.missing, ElementsAre(5, 6));
    EXPECT_EQ(packed.bundles.size(), 4u);
    EXPECT_THAT(packed.bundles["ddab/model/b.ab"],
                ElementsAre(Key("Brass.material"), Key("Palette.values"), Key("hum.wav"), Key("lamp.object"),
                            Key("street_lamp.object")));
    EXPECT_THAT(packed.bundles["ddab/ui/icons.ab"], ElementsAre(Key("coin.svg"), Key("gem.svg")));
    EXPECT_THAT(packed.bundles["ddab/ui/shop.ab"], ElementsAre(Key("frame.svg"), Key("shop.object")));

    // The clip's length of 0.1 is set in tone.sound, which is not in the bundle. Finding it here
    // shows that hum.wav was made from the recipe with its base applied.
    WriteFileAside(folder.path + "/b.ab", Bundle::Pack(packed.bundles["ddab/model/b.ab"]));
    const auto lamp = AssetBundle::Open(folder.path + "/b.ab")->Load<Template>("street_lamp");
    ASSERT_TRUE(lamp);
    EXPECT_NEAR(stage.scene.Instantiate(*lamp).Get<AudioSource>()->mClip->Length(), 0.1, 0.002);
}

// The noise and its scatter must depend on neither the folder of the recipe nor the rows packed
// before it, so the second round changes both.
TEST_F(PackerTest, EqualContentGivesEqualBytes) {
    const std::string row = "1,hiss,1,ddab/audio,a.ab,False,\n";
    const std::string recipe = R"(<Sound><Layer wave="Noise" repeats="3" scatter="0.1 0.1"/></Sound>)";
    Write("audio/hiss.sound", recipe);
    const std::string before = Bundle::Pack(Pack(row).bundles.at("ddab/audio/a.ab"));
    // The old file has to go first, since two assets of one name and ending are refused.
    DeleteFile(folder.path + "/assets/audio/hiss.sound");
    Write("audio/moved/hiss.sound", recipe);
    EXPECT_TRUE(Bundle::Pack(Pack("0,hum,1,ddab/audio,b.ab,False,\n" + row).bundles.at("ddab/audio/a.ab")) == before);
}

TEST_F(PackerTest, SaysWhatIsWrongAndWhere) {
    Write("model/bad.object", "<Object>\n<MeshRenderer material='Gold'/></Object>");
    Write("audio/off_key.sound", "<Sound>\n\n<Layer notes='C4 H4'/></Sound>");
    const auto complaint = [&](const std::string& rows) -> std::string {
        try {
            Pack(rows);
            return {};
        } catch (const std::exception& error) {
            return error.what();
        }
    };
    EXPECT_THAT(complaint("1,bad,1,ddab/model,a.ab,False,\n"), HasSubstr("bad.object, line 2"));
    EXPECT_THAT(complaint("1,off_key,1,ddab/audio,a.ab,False,\n"), HasSubstr("off_key.sound, line 3"));
    EXPECT_THAT(complaint("1,lamp,1,ddab/model,a.ab,False,9\n"), HasSubstr("a row that is not there"));
    EXPECT_THAT(complaint("1,a,1,ddab/ui,a.ab,False,2\n2,b,1,ddab/ui,b.ab,False,1\n"), HasSubstr("on itself"));
    EXPECT_THAT(complaint("1,lamp,1,ddab/model,../../../a.ab,False,\n"), HasSubstr("outside"));
    // Names are compared over the whole folder, so this is refused even with no rows in the table.
    Write("ui/Dot.svg", "");  // the built-in one is Textures/Dot.svg
    EXPECT_THAT(complaint(""), HasSubstr("ui/Dot.svg and a built-in file share a name"));
    DeleteFile(folder.path + "/assets/ui/Dot.svg");
    Write("ui/Dot.object", "<Object/>");
    // A different ending is no clash. The broken bad.object and off_key.sound are still in the
    // folder too, but no row asks for them, so they raise no complaint.
    EXPECT_EQ(complaint(""), "");
    Write("ui/gem.svg", "");
    EXPECT_THAT(complaint(""), HasSubstr("share a name"));
}

TEST_F(PackerTest, APortraitIsPackedAsAPictureOfItsModelAlone) {
    Write("model/brick.object", R"(<Object><MeshRenderer/><Shape size="1 2 1" at="0 1 0"/></Object>)");
    Write("ui/face.portrait", R"(<Portrait model="brick" material="Brass" centre="0 2 0" width="4" pixels="16"/>)");
    const std::string row = "1,face,1,ddab/ui,faces.ab,False,\n";
    EXPECT_THROW(Pack(row), std::runtime_error);  // there is no graphics device yet

    Stage::StartDrawing();
    Bundle::Contents bundle = Pack(row).bundles["ddab/ui/faces.ab"];
    ASSERT_EQ(bundle.size(), 1u);
    const Picture picture = Picture::Read({"face", "face.png", bundle["face.png"], stage.assets});
    ASSERT_EQ(picture.Width(), 16);
    // The picture shows 4 units on 16 pixels around height 2, so pixel row 4 lies at height 1, the
    // middle of the brick, which reaches from 0 to 2. Row 12 lies at height 3, above it, and must
    // stay clear.
    EXPECT_TRUE(picture.At(8, 4).a == 255 && picture.At(8, 4).r > picture.At(8, 4).b + 100);
    EXPECT_EQ(picture.At(8, 12).a, 0);
}
