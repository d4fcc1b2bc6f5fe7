/*
 * Turns scheme rows and short texts into the resources of a small match. The rows go to ViewStage
 * first and point the pitch and the skin at fixed ids, under which the constructor's body then
 * registers the texts. Both must be there before a match loads.
 */
#include "support/view/dummy_stage.h"

using namespace VoView;

namespace {

// The pitch is 36000 by 22000 logic units. The two scene objects stand 2500 beyond its left and
// right ends, at half its depth: x is -2500 and 38500, z is 11000.
std::vector<std::string> WithDummies(std::vector<std::string> rows) {
    rows.insert(rows.begin(),
                {"Scene nID=1 nResID=59000 nLeftX=0 nRightX=36000 nDownZ=0 nUpZ=22000",
                 "SceneObjects nID=1001 mPos.x=-2500 mPos.z=11000", "SceneObjects nID=1002 mPos.x=38500 mPos.z=11000",
                 "HeroSkin nID=100 nModelID=49000 nMaterialID=29000"});
    return rows;
}

}  // namespace

DummyStage::DummyStage(const std::vector<std::string>& rows) : ViewStage(WithDummies(rows)) {
    AddResource(cloth, "Cloth.material", R"(<Material shader="Shaders/Toon"/>)");
    AddObject(figure, "Figure", R"(
        <MeshRenderer><Material shader="Shaders/Toon"/></MeshRenderer>
        <ObjIdentification mRenderers="."/>
        <Object name="Chest" position="0 1 0"><Shape form="Sphere"/><KyMountPoint mMountPoint="Body"/></Object>
        <Object name="Hand" position="0 2 0"><KyMountPoint mMountPoint="Weapon_1"/></Object>)");
    AddObject(crate, "Crate", "");
    AddObject(spark, "Spark", R"(<KyParticleMono mMountPoint="Body" mTimeLength="0.5"/><Particles/>)");
    AddObject(flame, "Flame", R"(<KyParticleMono mMountPoint="Body"/><Particles/>)");
    AddResource(pitch, "Pitch.scene", R"(<Scene><Object name="Scene">
        <Object name="Home"/>
        <Object name="Away"/>
        <Object name="Banner">
            <MeshRenderer material="Materials/Glow"/>
            <SceneIdentification mTeamType="Home" mDefaultMaterial="Materials/TY_Choose"
                mEnemyMaterials="Materials/fangxing"/>
        </Object>
    </Object></Scene>)",
                "pitch.ab");
}

// The text supplies components and children only; the root element takes no attributes.
void DummyStage::AddObject(uint32_t nResID, const std::string& name, const std::string& inside) {
    AddResource(nResID, name + ".object", "<Object>" + inside + "</Object>");
}

// The model comes some frames after the component asks for it, hence the wait. Ten frames have
// passed when this returns.
ObjView& DummyStage::AddView(uint32_t nID, const SObjViewComBaseInit& base, ObjType nType) {
    ObjView& view = sceneView.AddView({.nID = nID, .nType = nType});
    view.AddCom<ObjViewComBase>(base);
    Settle();
    return view;
}
