/*
 * Turns the marked objects of a screen's template into Lua lines and merges them into the module's
 * existing text. GenerateScreenCode checks its input, then WriteChildren walks the object tree and
 * WriteFlag turns each flag into calls on the current owner, a UICodeWriteModule. The root owner
 * edits the file's lines beside its marker comments, while a prefab owner gathers text and hands
 * it up as one function once its subtree is done. Entries that already stand in the file are
 * skipped, which lets the output be fed in again. Problems go to one shared error list.
 */
#include "ui/devtools/code_generator.h"

#include "base/text/convert.h"
#include "base/text/format.h"
#include "engine/assets/settings.h"
#include "engine/ui/text/characters.h"
#include "ui/lists/arc_list.h"
#include "ui/lists/grid_list.h"
#include "ui/lists/measured_list.h"

namespace VoUI {

namespace {

constexpr const char* defStartFlag = "--- 自动生成代码 --- fileDefStart";
constexpr const char* defEndFlag = "--- 自动生成代码 --- fileDefEnd";
constexpr const char* onLoadStartFlag = "-----自动生成代码 -- onLoadStart";
constexpr const char* onLoadEndFlag = "-----自动生成代码 -- onLoadEnd";
constexpr const char* funcPosStartFlag = "--- 自动生成代码 --- funcPosStart";

// Callers that only append the name to a prefix pass "_" + name, which lifts the rules on a
// leading digit and on emptiness: "3rd" passes that way but fails as the name of a prefab or a
// table.
bool IsLuaName(std::string_view name) {
    return !name.empty() && !(name[0] >= '0' && name[0] <= '9') &&
           std::ranges::all_of(name, [](char c) { return IsLetterOrDigit(c) || c == '_'; });
}

std::string LuaString(std::string_view text) {
    std::string quoted = "\"";
    for (const char c : text) {
        // Control characters become Lua's decimal escapes with three digits, so a tab turns into
        // \009 and a digit that follows it can't be read as part of the escape. Where char is
        // signed, the bytes of UTF-8 text are negative and pass through unchanged.
        if (c >= 0 && c < ' ')
            quoted += Format("\\0{0}{1}", c / 10, c % 10);
        else
            quoted += c == '"' || c == '\\' ? std::string{'\\', c} : std::string{c};
    }
    return quoted + '"';
}

// Takes the code of the objects that belong to one root or prefab.
class UICodeWriteModule {
public:
    UICodeWriteModule(std::string handle, std::string table, std::string prefix)
        : findHandle(std::move(handle)), ownerTable(std::move(table)), propPrefix(std::move(prefix)) {}
    virtual ~UICodeWriteModule() = default;

    // The value may hold a line break and a second statement, as it does for lists, so an
    // implementation must not assume a single line.
    virtual void WriteProp(const std::string& name, const std::string& value) = 0;
    virtual void WriteStatement(const std::string& text) = 0;
    virtual void WriteFunc(const std::string& name, const std::string& body, const std::string& args) = 0;
    // For "tsTitle" a root gives self.mtsTitle, and a prefab named Cell gives CellInfo.tsTitle.
    std::string Field(const std::string& name) const { return ownerTable + "." + propPrefix + name; }

    const std::string findHandle, ownerTable, propPrefix;
};

// Writes into the file's lines, between its markers.
class UICodeWriteRoot final : public UICodeWriteModule {
public:
    UICodeWriteRoot(std::string name, std::string_view text, std::vector<std::string>& errors)
        : UICodeWriteModule("self", "self", "m"), fileName(std::move(name)), luaFile(LinesOf(text)), m_errors(errors) {
        // Each marker is placed relative to a line that the module must have. Two lines below
        // "local X =" leaves the line after it, where the table's brace belongs, above the marker.
        AddMarker(defStartFlag, Format("local {0} =", fileName), 2);
        AddMarker(defEndFlag, Format("mName = \"{0}\",", fileName), 0);
        AddMarker(funcPosStartFlag, Format("return {0}", fileName), 0);
        AddMarker(onLoadStartFlag, "\tself.__super.OnLoad(self, uiObj)", 1);
        // The search starts below the start marker, so it finds the end of OnLoad and not that of
        // an earlier function. When the end marker stands in the file already, Insert returns
        // before the position matters.
        Insert(Find("end", After(onLoadStartFlag)), onLoadEndFlag);
    }

    void WriteProp(const std::string& name, const std::string& value) override {
        // Both lines go directly below their markers, so what is written later stands above what
        // was written earlier.
        Insert(After(defStartFlag), Format("\t{0}{1} = nil,", propPrefix, name));
        Insert(After(onLoadStartFlag), Format("\t{0} = {1}", Field(name), value));
    }
    // Statements go in just above the end marker and fields just below the start marker, so each
    // statement runs after the fields it uses are set, whatever the order of the calls.
    void WriteStatement(const std::string& text) override { Insert(Find(onLoadEndFlag), "\t" + text); }
    void WriteFunc(const std::string& name, const std::string& body, const std::string& args) override {
        Insert(After(funcPosStartFlag), Format("function {0}:{1}({2})\n    {3}\nend\n", fileName, name, args, body));
    }

    std::string Text(std::string_view lineEnd) const {
        std::string text;
        // The separator goes before each line but the first, which the address comparison
        // recognizes, so no line end is added at the end of the text.
        for (const std::string& line : luaFile)
            text.append(&line == &luaFile.front() ? "" : lineEnd).append(line);
        return text;
    }

private:
    static std::vector<std::string> LinesOf(std::string_view text) {
        std::vector<std::string> lines;
        // A carriage return is dropped here so that comparisons work for both kinds of line end;
        // Text puts the line ends back.
        for (const std::string_view line : Split(text, '\n'))
            lines.emplace_back(line.substr(0, line.size() - line.ends_with('\r')));
        return lines;
    }

    // The first line that contains the text; -1 if there is none.
    ptrdiff_t Find(std::string_view text, ptrdiff_t from = 0) const {
        const auto found = std::find_if(luaFile.begin() + from, luaFile.end(),
                                        [&](const std::string& line) { return line.find(text) != line.npos; });
        return found == luaFile.end() ? -1 : found - luaFile.begin();
    }
    ptrdiff_t After(const char* marker) const { return Find(marker) + 1; }

    void AddMarker(const std::string& marker, const std::string& anchor, ptrdiff_t linesBelow) {
        // A missing anchor is an error only if the marker is missing too; a file that has its
        // markers may have lost the anchor lines.
        if (Find(anchor) >= 0)
            Insert(Find(anchor) + linesBelow, marker);
        else if (Find(marker) < 0)
            Complain(marker, "---insetTab == " + anchor);
    }
    // Nothing if these lines stand in the file already.
    void Insert(ptrdiff_t position, const std::string& entry) {
        const std::vector<std::string> lines = LinesOf(entry);
        // The match needs the same whole lines in one unbroken run, so an entry of several lines
        // of which one was edited counts as new.
        if (std::ranges::search(luaFile, lines)) return;
        // A position equal to the number of lines is allowed and appends. The -1 of a failed Find
        // ends up here as a complaint.
        if (position < 0 || position > std::ssize(luaFile)) return Complain(entry, Format("insetTab == {0}", position));
        luaFile.insert(luaFile.begin() + position, lines.begin(), lines.end());
    }
    void Complain(const std::string& item, const std::string& place) {
        m_errors.push_back("UICodeWriteRoot::InitWriteTab index< 0 || index  < luaFile.Count!! item = " + item + place);
    }

    std::string fileName;
    std::vector<std::string> luaFile;
    std::vector<std::string>& m_errors;
};

// Collects the body of the function that finds the parts of one copy of a prefab.
class UICodeWritePrefab final : public UICodeWriteModule {
public:
    // For a prefab Cell, tsCell is the parameter that the parts are searched from and CellInfo the
    // table that is returned.
    UICodeWritePrefab(const std::string& name, UICodeWriteModule& owner)
        : UICodeWriteModule("ts" + name, name + "Info", ""), m_owner(owner) {}

    void WriteProp(const std::string& name, const std::string& value) override {
        m_LocalDef += Format("\t{0} = {1}\n", Field(name), value);
    }
    void WriteStatement(const std::string& text) override { m_LocalStatements += "\t" + text + "\n"; }
    void WriteFunc(const std::string& name, const std::string& body, const std::string& args) override {
        // Passed up through any enclosing prefabs until the root writes it, so every function
        // becomes a method of the screen's table and self means the screen in its body.
        m_owner.WriteFunc(name, body, args);
    }
    void WriteEnd() {
        // Must be called once the whole subtree is written, since it uses the text gathered so
        // far. Cell gives InitCellInfo(tsCell), which creates CellInfo, fills its fields, runs the
        // statements and returns it.
        WriteFunc("Init" + ownerTable,
                  "local " + ownerTable + " = {}\n" + m_LocalDef + m_LocalStatements + "\treturn " + ownerTable,
                  findHandle);
    }

private:
    UICodeWriteModule& m_owner;
    std::string m_LocalDef, m_LocalStatements;
};

const char* ListClassOf(const SceneObject& object) {
    if (object.Get<KyScrollView>()) return "KyScrollView";
    if (object.Get<KyScrollDynamic>()) return "KyScrollDynamic";
    return object.Get<KyScrollRound>() ? "KyScrollRound" : nullptr;
}

// False if the flag asks for a list that the object lacks.
bool WriteFlag(UICodeFlag flag, const SceneObject& object, const std::string& path, UICodeWriteModule& owner) {
    const std::string &name = object.Name(), found = owner.findHandle + ":Find(" + LuaString(path) + ")";
    const auto component = [&](const char* kind) { return Format("{0}:GetComponent(\"{1}\")", found, kind); };
    if (flag == UICodeFlag::RectTransform) owner.WriteProp("ts" + name, found);
    if (flag == UICodeFlag::KyImage) owner.WriteProp("kim" + name, component("KyImage"));
    if (flag == UICodeFlag::Image) owner.WriteProp("im" + name, component("Image"));
    if (flag == UICodeFlag::Text) owner.WriteProp("tx" + name, component("Text"));
    if (flag == UICodeFlag::GO) owner.WriteProp("go" + name, found + ".gameObject");
    if (flag == UICodeFlag::Click) {
        // For Buy in the root this gives UIEventClick.Get(self.mgoBuy).onClick =
        // self:OnClickBuy(). The method is called at once, and the function it returns is the
        // handler.
        owner.WriteStatement(
            Format("UIEventClick.Get({0}).onClick = self:OnClick{1}()", owner.Field("go" + name), name));
        owner.WriteFunc("OnClick" + name, "return function ( go ) \n\tend", "");
    }
    if (flag != UICodeFlag::ScrollView) return true;
    // Tested before anything is written, so a failed flag leaves no half-made list behind.
    if (!ListClassOf(object)) return false;
    const std::string handler = Format("Refresh{0}Item", name);
    // The value carries a second line that sets OnRefreshItem; both travel as one entry and stay
    // together.
    owner.WriteProp("sv" + name, Format("{0}\n\t{1}.OnRefreshItem = self:{2}()", component(ListClassOf(object)),
                                        owner.Field("sv" + name), handler));
    owner.WriteFunc(handler, "return function ( ts,nIndex ) \n\tend", "");
    return true;
}

// The objects below a prefab are written before the prefab itself.
void WriteChildren(const SceneObject& parent, const std::string& pathStart, UICodeWriteModule& owner,
                   std::vector<std::string>& errors) {
    for (const auto& child : parent.Children()) {
        const auto* node = child->Get<UICodeNode>();
        const std::string path = pathStart + child->Name();
        const bool isPrefab = node && node->writeType == WriteModuleType::Prefab;
        // Only a prefab's name begins a name in the script.
        if (node && !IsLuaName((isPrefab ? "" : "_") + child->Name())) {
            // Skipping the object skips everything below it as well.
            errors.push_back(LuaString(path) + " can't be part of a name in a script");
            continue;
        }
        if (isPrefab) {
            UICodeWritePrefab prefab(child->Name(), owner);
            // The path starts afresh, because the prefab's function searches from the copy it is
            // given and not from the screen.
            WriteChildren(*child, "", prefab, errors);
            prefab.WriteEnd();
        } else {
            WriteChildren(*child, path + "/", owner, errors);
        }
        // An unmarked object writes nothing itself, but its children were visited above with its
        // name in their path.
        if (!node) continue;
        // A prefab's own flags go to the outer owner, with the path from there.
        for (const UICodeFlag flag : node->flags)
            if (!WriteFlag(flag, *child, path, owner)) errors.emplace_back("改节点上差找不到SV脚本，代码创建失败！！");
    }
}

}  // namespace

void UICodeNode::Declare(Settings& settings) {
    settings.Add("writeType", writeType);
    settings.Add("flags", flags);
}

GeneratedCode GenerateScreenCode(const SceneObject& screen, const std::string& fileName, const std::string& luaText) {
    // Starts with the text as given, so the early return below hands it back unchanged.
    GeneratedCode code{luaText, {}};
    const auto* root = screen.Get<UICodeNode>();
    if (!root || root->writeType != WriteModuleType::Root)
        code.errors.emplace_back("The template's root is no UICodeNode of the type Root");
    if (!IsLuaName(fileName)) code.errors.push_back(LuaString(fileName) + " can't be the name of a table");
    if (!code.errors.empty()) return code;
    // The writer keeps a reference to code.errors. Errors from here on don't stop the work: the
    // text still receives all that could be written.
    UICodeWriteRoot writer(fileName, luaText, code.errors);
    WriteChildren(screen, "", writer, code.errors);
    // A single CRLF in the input is enough for every line to get one.
    code.luaText = writer.Text(luaText.find("\r\n") == luaText.npos ? "\n" : "\r\n");
    return code;
}

}  // namespace VoUI
