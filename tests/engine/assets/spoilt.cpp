/*
 * Damages good bundles at random and feeds the engine small files that ask for huge work,
 * expecting each to be refused with a complaint or to run. Showroom gathers the sound files,
 * Spoiler changes one of them or the finished archive, and Use loads the result, puts its objects
 * in the scene and runs two frames with sound. The stage and its scene serve all rounds of a test,
 * so Use empties the scene before it returns. ComplaintAbout serves the tests with handwritten
 * files, and loads them from memory without an archive.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <fstream>
#include <pugixml.hpp>
#include <sstream>

#include "base/math/random.h"
#include "base/text/convert.h"
#include "engine/render/graphics.h"
#include "engine/sound/mixer.h"
#include "engine/ui/canvas/sprite.h"
#include "platform/bundle.h"
#include "support/engine/stage.h"
#include "support/temp_folder.h"

using namespace VoEngine;
using testing::HasSubstr;

namespace {

// A sound bundle with an asset of every kind, and every component: the folder showroom/ and the files that are no text.
Bundle::Contents Showroom(const std::string& scratchFolder) {
    Bundle::Contents contents;
    const auto folder = Bundle::Open(ShowroomFolder());
    for (const std::string& path : folder->Paths())
        contents[path] = folder->ReadText(path).value();
    // These three files are no text, so they are made here or borrowed from the built-in bundle.
    // SavePng writes to disk, which is why the picture takes a detour through the scratch folder.
    Picture dots(8, 8);
    dots.At(2, 5) = {255, 0, 0, 128};
    dots.SavePng(scratchFolder + "/Dots.png");
    contents["Dots.png"] = ReadWholeFile(scratchFolder + "/Dots.png").value();
    contents["Splash.wav"] = AudioClip::FileOf(std::vector<int16_t>(100, 1000));
    contents["Letters.otf"] = Bundle::Open(BuiltInBundle())->ReadText("Fonts/Regular.otf").value();
    return contents;
}

// A source of random damage that is fixed by its seed. Each choice takes the next number from
// m_chance, so adding, dropping or reordering a call of Below changes what a given round does from
// there on.
class Spoiler {
public:
    Spoiler(Stage& stage, uint64_t seed) : m_stage(stage) { m_chance.Seed(seed); }

    // The result lies in 0 to end - 1. The end must not be 0, as that would divide by zero, so
    // callers check for empty lists and texts first.
    size_t Below(size_t end) { return m_chance.UInt64() % end; }

    // Most changes leave an XML text well-formed, so that they reach what lies behind the parser.
    void Spoil(std::string& bytes) {
        pugi::xml_document document;
        // One text in eight is damaged as plain bytes, and so is whatever does not parse, such as
        // the picture, the sound and the font. A document that parses has at least one element, so
        // the list below is not empty.
        if (Below(8) == 0 || !document.load_string(bytes.c_str())) return SpoilBytes(bytes);
        const pugi::xpath_node_set elements = document.select_nodes("//*");
        SpoilElement(elements[Below(elements.size())].node(), elements[Below(elements.size())].node());
        std::ostringstream text;
        document.save(text, "", pugi::format_no_declaration);
        bytes = text.str();
    }

    void SpoilBytes(std::string& bytes) {
        // A text can be empty by its second or third turn, for instance when the first removed the
        // root element or cut at position 0.
        if (bytes.empty()) return;
        const size_t at = Below(Below(2) == 0 ? std::min<size_t>(bytes.size(), 400) : bytes.size());  // often a header
        // The ways are to cut off the rest, to drop up to 19 bytes, to repeat up to 40 bytes from
        // elsewhere, to write a number at the edge of its range, and, twice as likely as each of
        // those, to change one byte. Near the end, replace takes what is left: at position 8 of 10
        // it swaps two bytes for four and the text grows to 12.
        const size_t way = Below(6);
        if (way == 0) bytes.resize(at);
        if (way == 1) bytes.erase(at, Below(20));
        if (way == 2) bytes.insert(at, bytes.substr(Below(bytes.size()), 40));
        if (way == 3) bytes.replace(at, 4, LowByteFirst(Pick({0u, 0xffffu, 0x7fffffffu, 0xffffffffu}), 4));
        if (way >= 4) bytes[at] = static_cast<char>(Below(256));
    }

private:
    template <class T>
    T Pick(std::initializer_list<T> choices) {
        return choices.begin()[Below(choices.size())];
    }

    std::string WildNumber() {
        // Zero stands here twice, so it comes in 2 of 19 draws. Among the others are 1e39, too
        // large for a float, 1e-44, which a float holds only with reduced precision, and both ends
        // of a 32-bit integer.
        return Pick({"0", "0", "-1", "1", "2", "0.001", "1e-20", "1e-44", "63", "360", "999", "-9999", "1e6", "1e9",
                     "-1e9", "1e39", "2147483647", "-2147483648", "nan"});
    }

    std::string WildValue(const pugi::xml_node& other) {
        // Half the time (ways 4 to 7) the value is a single number, and way 3 gives one to four of
        // them for settings that take a list. Way 2 borrows a value from another element, which is
        // empty if that element has no attributes.
        const size_t way = Below(8);
        if (way == 0)
            return Pick({"", "true", "false", ".", "..", "../..", ",", "$size", "$", "Hall", "Fountain", "Shade"});
        if (way == 1) return Pick({"true", "false"});
        if (way == 2) return other.first_attribute().value();
        std::string numbers = WildNumber();
        for (size_t more = way == 3 ? Below(4) : 0; more > 0; --more)
            numbers += " " + WildNumber();
        return numbers;
    }

    void SpoilElement(pugi::xml_node element, const pugi::xml_node& other) {
        const std::vector<pugi::xml_attribute> attributes(element.attributes_begin(), element.attributes_end());
        const size_t way = Below(12);
        if (way == 0) element.parent().remove_child(element);
        if (way == 1) element.append_copy(other);
        if (way == 2) element.parent().append_copy(element);
        // Way 0 has removed the element, so its handle must not be used below this line.
        if (way <= 2) return;
        const std::vector<std::string>& settings = SettingsOf(element.name());
        // Ways 3 to 7 set a setting that the tag is known to have, whether or not the text used
        // it. Without a list of settings they fall through to the second branch, and an element
        // without attributes then stays as it was.
        if (way <= 7 && !settings.empty()) {
            const std::string& name = settings[Below(settings.size())];
            // Removing the attribute first keeps it from standing there twice; the call does
            // nothing if it is absent.
            element.remove_attribute(name.c_str());
            element.append_attribute(name.c_str()) = WildValue(other).c_str();
        } else if (!attributes.empty()) {
            pugi::xml_attribute attribute = attributes[Below(attributes.size())];
            attribute = (way == 8 ? WildValue(other) : WithAWildNumber(attribute.value())).c_str();
        }
    }

    std::string WithAWildNumber(std::string text) {
        constexpr const char* digits = "0123456789.";
        // Starts at a random place and takes the whole number found there. With "0.5 0.9" and a
        // start of 5, inside is 5, first is 4, and "0.9" is replaced. A number at the very start
        // works because npos + 1 wraps to 0, and one at the very end because replace limits the
        // count. A minus sign is no digit and stays in front.
        const size_t inside = text.find_first_of(digits, Below(text.size() + 1));
        if (inside == text.npos) return WildNumber();
        const size_t first = text.find_last_not_of(digits, inside) + 1;
        return text.replace(first, text.find_first_not_of(digits, inside) - first, WildNumber());
    }

    // The complaint about an unknown setting lists the known ones, so a new setting is tried without further ado.
    const std::vector<std::string>& SettingsOf(const std::string& tag) {
        // Each tag is asked about once per Spoiler. A tag whose complaint has no list keeps its
        // empty entry and is not asked about again.
        const auto [settings, isNew] = m_settings.try_emplace(tag);
        if (!isNew) return settings->second;
        const std::string complaint = m_stage.ComplaintAbout("<Object><" + tag + " unknown=''/></Object>");
        const size_t list = complaint.find("> (");
        if (list == complaint.npos) return settings->second;
        // The cut starts at the opening bracket, so each name has one character too many in front.
        // From "> (color, size)" come "(color" and " size", and substr(1) turns them into "color"
        // and "size".
        for (const std::string_view name :
             Split(std::string_view(complaint).substr(list + 2, complaint.find(')', list) - list - 2), ','))
            settings->second.emplace_back(name.substr(1));
        return settings->second;
    }

    Stage& m_stage;
    MT19937 m_chance;
    std::map<std::string, std::vector<std::string>> m_settings;
};

struct SpoiltTest : testing::Test {
    // Loads all that the archive has, and shows it. False if something was refused.
    bool Use(const std::string& archive) {
        // The stream is a temporary that closes at the end of this statement, so the file is
        // complete before it is opened.
        std::ofstream(path, std::ios::binary) << archive;
        const auto bundle = AssetBundle::Open(path);
        if (!bundle) return false;
        bool isWhole = true;
        for (const std::string& name : bundle->AssetNames()) {
            const std::shared_ptr<Asset> asset = bundle->Load(name);
            // Load has already run on the line above, so the remaining assets are still tried
            // after one was refused.
            isWhole = isWhole && asset;
            if (const auto objects = Asset::As<Template>(asset)) stage.scene.Instantiate(*objects);
        }
        for (int frame = 0; frame < 2; ++frame) {
            stage.engine.Frame(0.1);
            TheMixer().Record(0.002);
        }
        // The next round must start with an empty scene. Freeing here also lets go of the objects
        // while the bundle they came from is still open.
        stage.scene.Clear();
        stage.scene.FreeDestroyed();
        return isWhole;
    }

    // What the log says about loading the asset "Bomb" among these files.
    std::string ComplaintAbout(const Bundle::Contents& files) {
        LogCapture log;
        stage.assets.files = files;
        // The name "Bomb" is used again and again, so what an earlier call loaded under it must go
        // before the new files can be seen.
        stage.assets.DestroyLoaded();
        return stage.assets.Load<Asset>("Bomb") ? "nothing" : log.Text();
    }

    static std::string Times(int count, const std::string& text) {
        std::string all;
        while (count-- > 0)
            all += text;
        return all;
    }

    TempFolder folder;
    // The path is built from folder, so it must stay declared after it.
    const std::string path = folder.path + "/spoilt.ab";
    Stage stage;
};

uint32_t NumberInEnvironment(const char* name, uint32_t otherwise) {
    const char* text = std::getenv(name);
    // A variable that is set but holds no number does not fall back to otherwise; value() fails on
    // it.
    return text ? ToNumber<uint32_t>(text).value() : otherwise;
}

}  // namespace

TEST_F(SpoiltTest, TheShowroomHasEveryKindAndEveryComponent) {
    std::string all;
    for (const auto& [name, bytes] : Showroom(folder.path))
        all += name + " " + bytes;
    for (const ComponentKind& kind : EngineComponents())
        EXPECT_TRUE(all.find("<" + std::string(kind.name)) != all.npos) << kind.name << " is not in showroom/";
    std::map<std::type_index, bool> isShown;
    // A kind of asset can have several endings, and one of them in the showroom is enough. The
    // space after the ending ties the match to the end of a file name, as the text above was
    // joined that way.
    for (const AssetForm& form : FormsOfAllKinds())
        isShown[form.type] |= all.find(form.ending + " ") != all.npos;
    for (const auto& [type, isThere] : isShown)
        EXPECT_TRUE(isThere) << type.name();
}

// SPOILT_FIRST and SPOILT_ROUNDS choose other rounds, or more. Each round has its own seed, so one can be run alone;
// with SPOILT_TELL set, each tells what it loads.
TEST_F(SpoiltTest, BundlesAreRefusedOrWork) {
    const Bundle::Contents sound = Showroom(folder.path);
    TheGraphics().SetScreenSize(32, 18);
    stage.StartDrawing();
    const auto keepsTheSheet = TheAssets().LoadBuiltIn<Sprite>("Textures/Dot");  // a new one each round takes long
    LogCapture log;
    const size_t errors = TRACE::ErrorCount();
    // The undamaged bundle has to load without one error, or the refusals counted later would say
    // nothing about the damage.
    ASSERT_TRUE(Use(Bundle::Pack(sound)) && TRACE::ErrorCount() == errors) << log.Text();

    std::vector<std::string> victims;  // a longer file stands here more often
    // A file of 100 bytes stands in the list once, one of 600 bytes five times, and from 1800
    // bytes on it is 13 times.
    for (const auto& [name, bytes] : sound)
        victims.insert(victims.end(), 1 + std::min<size_t>(bytes.size() / 150, 12), name);

    const uint32_t first = NumberInEnvironment("SPOILT_FIRST", 0);
    const uint32_t rounds = NumberInEnvironment("SPOILT_ROUNDS", 200);
    uint32_t refused = 0;
    for (uint32_t round = first; round < first + rounds; ++round) {
        Spoiler spoiler(stage, round);
        Bundle::Contents contents = sound;
        const std::string& victim = victims[spoiler.Below(victims.size())];
        // One round in ten damages the archive and leaves its contents whole; the others change
        // one file one to three times and pack it properly, so the damage gets past the unpacking.
        const bool spoilsArchive = spoiler.Below(10) == 0;
        for (size_t count = spoilsArchive ? 0 : 1 + spoiler.Below(3); count > 0; --count)
            spoiler.Spoil(contents[victim]);
        std::string archive = Bundle::Pack(contents);
        if (spoilsArchive) {
            // An archive ends in its list of files, which is where a change matters most.
            const size_t list = spoiler.Below(4) == 0 ? 0 : archive.find("PK\1\2");
            // Three times in four the text starts at the first entry of the zip's central
            // directory. Cutting it out makes SpoilBytes favour the start of that list instead of
            // the start of the archive. The damaged end may be shorter or longer than the old one.
            std::string end = archive.substr(list);
            spoiler.SpoilBytes(end);
            archive.replace(list, archive.npos, end);
        }
        if (std::getenv("SPOILT_TELL")) std::cerr << "round " << round << ", " << victim << ":\n" << contents[victim];
        refused += !Use(archive);
    }
    EXPECT_THAT(log.Text(), Not(HasSubstr("Exception="))) << "what loads must also run";
    // With few rounds the shares say little. With 200 rounds, more than 40 and fewer than 160 must
    // be refused.
    if (rounds < 100) return;
    EXPECT_GT(refused, rounds / 5);
    EXPECT_LT(refused, rounds * 4 / 5) << "too few reach a frame";
}

TEST_F(SpoiltTest, SvgThatWouldCrashOrHangItsLibraryIsRefused) {
    const std::string stops = "<stop offset='0'/><stop offset='1'/>";
    // Each drawing stands beside words that its complaint must contain. The first line is about
    // 12,728 long, which at 0.00001 each makes more than a billion dashes and gaps. The two scales
    // multiply to almost 100 million, and the stroke of 9000 under a scale of 900 becomes 8.1
    // million wide.
    const std::pair<std::string, const char*> cases[] = {
        {"<path d='M0 0 L9000 9000' stroke='#fff' stroke-dasharray='0.00001'/>", "stroke-dasharray"},
        {"<path d='M0 0 L9000 9000' style='stroke:#fff;stroke-dasharray:0.00001'/>", "style"},
        {"<linearGradient id='a' x2='1e39'>" + stops + "</linearGradient><rect width='9' height='9' fill='url(#a)'/>",
         "up to 10000"},
        {"<rect width='9' height='9' transform='scale(9999) scale(9999)'/>", "milder"},
        {"<rect width='9' height='9' transform='scale(0)'/>", "milder"},
        {"<g stroke-width='9000'><path d='M0 0 L1 1' transform='scale(900)'/></g>", "far larger"},
        {"<path d='M0 0" + Times(20000, " L1 1") + "'/>", "fewer numbers"},
    };
    for (const auto& [inside, complaint] : cases)
        EXPECT_THAT(ComplaintAbout({{"Bomb.svg", "<svg width='64' height='64'>" + inside + "</svg>"}}),
                    HasSubstr(complaint));
    // Each circle covers all 16.8 million pixels of the picture, so 9000 of them would mean
    // painting about 150 billion.
    EXPECT_THAT(ComplaintAbout(
                    {{"Bomb.svg", "<svg width='4096' height='4096'>" + Times(9000, "<circle r='9000'/>") + "</svg>"}}),
                HasSubstr("fewer elements"));
}

TEST_F(SpoiltTest, ShortTextsThatAskForGigabytesAreRefused) {
    // Each text is small but multiplies: 9000 effects of 2000 particles make 18 million, and 9000
    // copies of a name of 900,000 letters make 8.1 GB. The limit has to count what the parts take
    // together, since a single one of them can be harmless.
    const std::string bombs[] = {
        Times(100, "<Object><RawImage><Texture target='4096 4096'/></RawImage></Object>"),
        Times(100, "<Object><RawImage><Texture picture='Large'/></RawImage></Object>"),
        Times(1000, "<Object><MeshRenderer/><Shape form='Sphere' count='1000'/></Object>"),
        Times(9000, "<Particles material='Materials/Glow' burst='2000'/>"),
        Times(9000, "<Object base='Wordy'/>"),
    };
    for (const std::string& inside : bombs) {
        EXPECT_THAT(ComplaintAbout({{"Bomb.object", "<Object>" + inside + "</Object>"},
                                    {"Large.svg", "<svg width='4096' height='4096'/>"},
                                    {"Wordy.object", "<Object name='" + std::string(900'000, 'a') + "'/>"}}),
                    HasSubstr("at most 256 MB"))
            << inside.substr(0, 70);
    }
    // Here the text itself is too long: 300,000 elements of four characters make 1.2 million
    // bytes.
    EXPECT_THAT(ComplaintAbout({{"Bomb.object", "<Object>" + Times(300'000, "<a/>") + "</Object>"}}),
                HasSubstr("1 MB"));
}
