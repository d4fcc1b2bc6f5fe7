/*
 * Checks how objects are built from XML templates, copied, varied and refused. Walker and Coat
 * stand in for real components and assets: their Declare ties names to fields, and the loader
 * fills these from attributes and child elements. The fixture puts a few template files in memory,
 * among them "Hero", from which the tests make copies and variants. The last test feeds in faulty
 * XML and compares the complaints.
 */
#include <gmock/gmock.h>

#include "engine/assets/settings.h"
#include "support/engine/near.h"
#include "support/engine/stage.h"

namespace {

using namespace VoEngine;
using testing::ElementsAre;
using testing::Field;
using testing::HasSubstr;

enum class Gait { Walk, Run };

struct Coat : Asset {
    static constexpr std::string_view tag = "Coat";
    void Declare(Settings& settings) override {
        settings.Add("color", color);
        // A coat may name another coat, so loading can go several files deep, or around in a
        // circle as in Endless.coat.
        settings.Add("lining", lining);
    }

    Color color;
    std::shared_ptr<Coat> lining;
};

struct Walker : Component {
    struct Stop {
        void Declare(Settings& settings) {
            settings.Add("at", at);
            // A <Stop> without "at" is refused when it is loaded, so a stop from a template has a
            // place.
            settings.Require("at");
        }
        Handle<SceneObject> at;
    };
    void Declare(Settings& settings) override {
        // The limits apply on loading: 11 is refused below. The order of these calls is also the
        // order in which the complaint about an unknown setting lists the names.
        settings.Add("speed", speed, Within{0, 10});
        settings.Add("gait", gait);
        settings.Add("friends", friends);
        settings.Add("coat", coat);
        settings.AddList("Stop", stops);
    }

    float speed = 1;
    Gait gait = Gait::Walk;
    std::vector<Handle<Walker>> friends;
    std::shared_ptr<Coat> coat;
    std::vector<Stop> stops;
    int steps = 0;  // no setting
};

struct Templates : testing::Test {
    Templates() {
        static constexpr ComponentKind kinds[] = {COMPONENT_KIND(Walker)};
        stage.engine.AddComponentKinds(kinds);
        // "Hero" covers the ways to refer to things: "." is the object itself, ".." its parent,
        // and "Dog" and "Body/Head" lie below it. In "${shirt}80" the braces end the name, so the
        // value becomes #0000ff80, a half transparent blue. "Loop" holds itself twice and would
        // grow without end if nothing limited the depth.
        stage.assets.files = {
            {"Palette.values", R"(<Values home="#0000ff" away="#ff0000"/>)"},
            {"Plain.coat", R"(<Coat color="$home"/>)"},
            {"Endless.coat", R"(<Coat lining="Endless"/>)"},
            {"Loop.object", R"(<Object><Object base="Loop"/><Object base="Loop"/></Object>)"},
            {"Broken.object", "<Object>\n\n<Walker gait='Fly'/></Object>"},
            {"Hero.object", R"(<Object layer="Role">
                <Values shirt="$home"/>
                <Walker speed="3" gait="Run" friends="Dog, .">
                    <Coat color="${shirt}80" lining="Plain"/>
                    <Stop at="Body/Head"/>
                    <Stop at="Dog"/>
                </Walker>
                <Object name="Body"><Object name="Head" position="0 1 0" scale="2"/></Object>
                <Object name="Dog"><Walker friends=".."/></Object>
            </Object>)"},
        };
    }

    Stage stage;
};

TEST_F(Templates, CopiesHaveTheSettingsAndPointIntoThemselves) {
    SceneObject& first = stage.scene.Instantiate(*stage.assets.Load<Template>("Hero"));
    Walker& stranger = stage.scene.Create("Stranger").Add<Walker>();
    // A friend outside the tree and a field that is no setting: the copy must keep pointing at the
    // first and must not take over the second.
    first.Get<Walker>()->friends.emplace_back(stranger);
    first.Get<Walker>()->steps = 5;

    SceneObject& second = stage.scene.Instantiate(first);
    Walker& walker = *second.Get<Walker>();
    EXPECT_EQ(second.Name(), "Hero");
    EXPECT_EQ(second.Find("Body/Head")->Layer(), 9);
    EXPECT_EQ(walker.speed, 3);
    EXPECT_EQ(walker.gait, Gait::Run);
    EXPECT_EQ(walker.steps, 0);
    // The lining is a file of its own, so the copy shares the one loaded asset.
    EXPECT_EQ(walker.coat->lining, stage.assets.Load<Coat>("Plain"));
    // Friends inside the original are replaced by their counterparts in the copy.
    EXPECT_THAT(walker.friends, ElementsAre(second.GetAt<Walker>("Dog"), &walker, &stranger));
    EXPECT_THAT(walker.stops, ElementsAre(Field(&Walker::Stop::at, second.Find("Body/Head")),
                                          Field(&Walker::Stop::at, second.Find("Dog"))));
}

TEST_F(Templates, BuildOnOthersAndChangeAFewValues) {
    // The base is read with the values given here, so its coat turns red although the coat is not
    // mentioned. Settings that are left out, such as the gait, stay as the base has them.
    SceneObject& hero = stage.Make(R"(<Object base="Hero">
        <Values shirt="$away"/>
        <Walker speed="4"><Stop at="Head"/></Walker>
        <Object name="Body/Head" position="0 2 0"><Object base="Hero"><Walker coat="Plain"/></Object></Object>
    </Object>)");
    const Walker& walker = *hero.Get<Walker>();
    EXPECT_EQ(walker.speed, 4);
    EXPECT_EQ(walker.gait, Gait::Run);
    EXPECT_EQ(walker.coat->color, (Color{1, 0, 0, 128 / 255.f}));
    // A list given here replaces the base's list instead of adding to it.
    EXPECT_THAT(walker.stops, ElementsAre(Field(&Walker::Stop::at, hero.Find("Body/Head"))));
    // The outer head is moved to height 2 and keeps its scale of 2, so the inner head, 1 above its
    // own hero, ends up at 2 + 2 * 1 = 4.
    EXPECT_THAT(hero.Find("Body/Head/Hero/Body/Head")->Position(), IsAbout(Vector3{0, 4, 0}));
    EXPECT_EQ(hero.GetAt<Walker>("Body/Head/Hero")->coat->Name(), "Plain");
}

TEST_F(Templates, AWrongOneSaysFileLineAndWhatWasExpected) {
    const std::pair<std::string, std::string> cases[] = {
        {"<Walker\n speed='fast'/>", R"(Tested.object, line 3, attribute "speed", expected a number, found "fast")"},
        {"<Walker speed='11'/>", "a number from 0 to 10"},
        {"<Walker speed='nan'/>", "expected a number"},
        {"<Walker sped='1'/>", R"(line 2, expected a setting of <Walker> (speed, gait, friends, coat), found "sped")"},
        {"<Object base='Broken'/>", R"(Broken.object, line 3, attribute "gait", expected one of Walk, Run)"},
        {"<Runner/>", R"(the class name of a component, found "Runner")"},
        {"<Walker><Stop/></Walker>", R"(the setting "at" on <Stop>)"},
        {"<Walker><Halt/></Walker>", "a child that <Walker> can have"},
        {"<Walker friends='Nobody'/>", "the path or name of an object"},
        {"<Walker friends='Cat'/><Object name='Cat'/>", "an object with the component"},
        {"<Walker coat='Fur'/>", "a file that ends in .coat"},
        {"<Walker coat='Endless'/>", "in a circle"},
        {"<Walker><Coat color='$mauve'/></Walker>", "mauve among the <Values> or in Palette.values"},
        {"<Object position='1 2'/>", "3 numbers, or one"},
        {"<Object layer='Sky'/>", "Layers.values"},
        {"<Object base='Hero'><Object name='Body/Tail'/></Object>", "a path that the base has"},
        {"<Object base='Nothing'/>", "the file Nothing.object"},
        {"<Object base='Loop'/>", "at most 64 levels"},
        {"<Walker>", "well-formed XML"},
        {"words", "expected an element"},
    };
    // Only a part is compared, so the rest of a message may be reworded freely.
    for (const auto& [inner, complaint] : cases)
        EXPECT_THAT(stage.ComplaintAbout("<Object>\n" + inner + "</Object>"), HasSubstr(complaint));
}

}  // namespace
