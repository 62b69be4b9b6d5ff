/*
 * Builds a small binary glTF file in memory and checks what Model makes of it: a tree of scene
 * objects, a mesh, a material and a clip, or a std::runtime_error when the file is broken.
 * MakeLeaf writes the bytes, Model::Read parses them and Build hangs the parts under a given
 * object. Other tests load named models through templates and Resources, and check that a
 * ModelRenderer keeps attached objects and colours when its model changes, and that meshes have a
 * coarser form for the distance.
 */
#include "engine/picture/model.h"

#include <gmock/gmock.h>

#include "engine/clip.h"
#include "engine/picture/material.h"
#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/model_renderer.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "engine/text_template.h"
#include "engine/world.h"

using testing::Each;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {
// A leaf: one triangle with a joint, a blend shape and a clip that turns the joint and smiles.
std::string MakeLeaf() {
    // The number in each remark is the byte offset that the accessors below repeat. Nine floats
    // take 36 bytes, so the normals start at 36; a longer row would shift the offsets after it and
    // the byteLength of 280.
    const float floats[] = {
        1, 0,    0, 0, 1, 0,    0, 0,    2,                        // 0: positions
        0, 0,    1, 0, 0, 1,    0, 0,    1,                        // 36: normals
        0, 0.5f, 0, 0, 0, 0,    0, 0,    0,                        // 72: what the blend shape moves
        1, 0,    0, 0, 0, 1,    0, 0,    0, 0, 1, 0, -3, 0, 0, 1,  // 108: from the mesh to the joint
        0, 1,                                                      // 172: times
        0, 0,    0, 1, 0, 0.6f, 0, 0.8f,                           // 180: turns
        0, 1,                                                      // 212: smiles
        1, 0,    0, 0, 1, 0,    0, 0,    1, 0, 0, 0,               // 220: weights
    };
    std::string bytes(reinterpret_cast<const char*>(floats), sizeof floats);
    // Three vertices with four one-byte joint numbers each make 12 bytes, which brings the total
    // to 268 + 12 = 280.
    bytes += std::string(12, '\0');  // 268: joints
    // Two nodes share the name Body: node 1 carries the mesh, node 2 is the joint that the skin
    // refers to. Accessors are meant by their place in the list below, so 3 is the matrix, 7 the
    // weights and 8 the joints.
    std::string text = R"({"nodes":[{"name":"Leaf","children":[1,2]},{"name":"Body","mesh":0,"skin":0},)"
                       R"({"name":"Body","translation":[3,0,0]}],)"
                       R"("skins":[{"joints":[2],"inverseBindMatrices":3}],)"
                       R"("materials":[{"name":"Green","pbrMetallicRoughness":{"baseColorFactor":[0,1,0,1]}}],)"
                       R"("meshes":[{"primitives":[{"material":0,"attributes":{"POSITION":0,"NORMAL":1,"JOINTS_0":8,)"
                       R"("WEIGHTS_0":7},"targets":[{"POSITION":2}]}],"extras":{"targetNames":["Smile"]}}],)"
                       R"("animations":[{"name":"Wave","samplers":[{"input":4,"output":5},{"input":4,"output":6}],)"
                       R"("channels":[{"sampler":0,"target":{"node":2,"path":"rotation"}},)"
                       R"({"sampler":1,"target":{"node":1,"path":"weights"}}],)"
                       R"("extras":{"once":true,"calls":[{"time":0.5,"operation":"PlaySFX","argument":"2"}]}}],)"
                       R"("accessors":[)";
    const struct {
        int offset, count, component;
        const char* type;
    } accessors[] = {{0, 3, 5126, "VEC3"},     {36, 3, 5126, "VEC3"},    {72, 3, 5126, "VEC3"},
                     {108, 1, 5126, "MAT4"},   {172, 2, 5126, "SCALAR"}, {180, 2, 5126, "VEC4"},
                     {212, 2, 5126, "SCALAR"}, {220, 3, 5126, "VEC4"},   {268, 3, 5121, "VEC4"}};
    for (const auto& each : accessors) {
        if (&each != accessors) text += ",";
        text += R"({"bufferView":0,"byteOffset":)" + std::to_string(each.offset) + R"(,"count":)" +
                std::to_string(each.count) + R"(,"componentType":)" + std::to_string(each.component) + R"(,"type":")" +
                each.type + R"("})";
    }
    text += R"(],"bufferViews":[{"buffer":0,"byteLength":280}]})";
    // A glTF chunk has to end on a multiple of four bytes, and JSON is padded with spaces: 701
    // characters would become 704.
    text.resize((text.size() + 3) / 4 * 4, ' ');

    // Copies the bytes as they lie in memory, which gives the little-endian numbers of glTF on a
    // little-endian machine.
    const auto number = [](uint32_t value) { return std::string(reinterpret_cast<const char*>(&value), 4); };
    // 28 is the file header of 12 bytes plus two chunk headers of 8 bytes each.
    const auto size = static_cast<uint32_t>(28 + text.size() + bytes.size());
    return "glTF" + number(2) + number(size) + number(static_cast<uint32_t>(text.size())) + "JSON" + text +
           number(static_cast<uint32_t>(bytes.size())) + std::string("BIN\0", 4) + bytes;
}

TEST(Model, BecomesATreeOfNamedPartsInOurWorld) {
    const auto model = Model::Read(MakeLeaf());
    SceneObject* leaf = SceneObject::Create("Leaf");
    model->Build(leaf);

    const SceneObject* joint = leaf->Find("Body");
    ASSERT_TRUE(joint);
    EXPECT_EQ(joint->LocalPosition(), glm::vec3(-3, 0, 0));  // mirrored
    MeshRenderer* renderer = leaf->GetInChildren<MeshRenderer>();
    ASSERT_TRUE(renderer);
    EXPECT_EQ(renderer->Owner()->Name(), "BodyShape");  // clips mean the joint by "Body"
    EXPECT_EQ(renderer->ItsMesh()->vertices[0].position, glm::vec3(-1, 0, 0));
    EXPECT_EQ(renderer->SharedMaterial().Colour("_Base_Color"), glm::vec4(0, 1, 0, 1));
    ASSERT_TRUE(renderer->FindWeight("Smile"));
    EXPECT_EQ(renderer->FindWeight("Frown"), nullptr);
}

TEST(Model, ClipsNameWhatTheyMove) {
    const auto model = Model::Read(MakeLeaf());
    ASSERT_EQ(model->clips.size(), 1u);
    const Clip& wave = *model->clips[0];
    EXPECT_EQ(wave.name, "Wave");
    EXPECT_EQ(wave.length, 1);
    ASSERT_EQ(wave.tracks.size(), 2u);
    EXPECT_EQ(wave.tracks[0].target, "Body");
    EXPECT_EQ(wave.tracks[0].property, "rotation");
    // Mirroring x turns the sign of a quaternion's y and z, so 0.6 becomes -0.6 while w stays 0.8.
    EXPECT_THAT(wave.tracks[0].values, ElementsAre(0, 0, 0, 1, 0, -0.6f, 0, 0.8f));
    // The weights channel points at node 1, whose object is called BodyShape, and the property
    // takes the name of the blend shape from targetNames.
    EXPECT_EQ(wave.tracks[1].target, "BodyShape");
    EXPECT_EQ(wave.tracks[1].property, "weight.Smile");
    EXPECT_EQ(wave.wrap, Wrap::Once);
    ASSERT_EQ(wave.events.size(), 1u);
    EXPECT_EQ(wave.events[0].time, 0.5f);
    EXPECT_EQ(wave.events[0].operation, "PlaySFX");
    EXPECT_EQ(wave.events[0].argument, "2");
}

TEST(Model, DamagedFilesAreRefused) {
    const std::string whole = MakeLeaf();
    // Cuts the file off after 0, 7, 14 and so on bytes; each such beginning has to be refused.
    for (size_t size = 0; size < whole.size(); size += 7)
        EXPECT_THROW(Model::Read(std::span(whole.data(), size)), std::runtime_error) << size;
    // One wrong figure anywhere in its description either makes another sound model or is refused.
    for (size_t at = 20; at < whole.find("BIN"); ++at) {
        // The JSON starts at byte 20, after the file header and the first chunk header.
        if (whole[at] < '0' || whole[at] > '9') continue;
        std::string damaged = whole;
        // A digit for a digit keeps the length of the text, so the chunk sizes still hold and only
        // a value is wrong.
        damaged[at] = '9';
        // Only std::runtime_error counts as a refusal; another exception gets through and fails
        // the test.
        try {
            World::Reset();
            Model::Read(damaged)->Build(SceneObject::Create("Damaged"));
        } catch (const std::runtime_error&) {
        }
    }
}

TEST(Model, AJointThatIsItsOwnChildIsRefused) {
    std::string leaf = MakeLeaf();
    // Each replacement is padded with blanks to the length of what it replaces, so the sizes in
    // the chunk headers still hold. Node 2 becomes its own child and no longer hangs under node 0.
    // The clip is turned to node 1, which leaves the skin as the only other place that names node
    // 2.
    const std::pair<std::string_view, std::string_view> changes[] = {
        {R"("children":[1,2])", R"("children":[1]  )"},
        {R"("translation":[3,0,0])", R"("children":[2]       )"},
        {R"("node":2)", R"("node":1)"},
    };
    for (const auto& [was, is] : changes) leaf.replace(leaf.find(was), was.size(), is);
    EXPECT_THROW(Model::Read(leaf), std::runtime_error);
}

TEST(ModelRenderer, CarriesWhatATemplateHangsOnItsParts) {
    SceneObject* guest = Template::Parse(R"(Guest  ModelRenderer model=Model/Resident
  Shadow
  Prop_Head
    Hat
  Prop_Hand_L
    Basket
  Bip001
  Prop_Back
)",
                                         "Guest.txt")
                             ->Build();
    const std::vector<Ref<SceneObject>> things = {guest->Find("Hat"), guest->Find("Basket"), guest->Find("Shadow")};
    // Hat hangs on the template's Prop_Head, and that one has been put under the model's head
    // joint.
    EXPECT_EQ(things[0]->Parent()->Parent()->Name(), "Bip001 Head");
    const auto names = [guest] {
        std::set<std::string> all;
        // insert fails for a name that is there already, so a part that was made twice shows up
        // here.
        guest->ForEachInTree([&](SceneObject& object) { EXPECT_TRUE(all.insert(object.Name()).second); });
        return all;
    };
    const auto dressed = names();

    // In another shape it keeps them, and nothing of the first shape.
    guest->Get<ModelRenderer>()->SetModel(Resources::Load<Model>("Model/Bird"));
    EXPECT_THAT(names(), UnorderedElementsAre("Guest", "Shadow", "Prop_Head", "Hat", "Prop_Hand_L", "Basket",
                                              "Prop_Back", "Bip001", "Root", "Body", "Wing_L", "Wing_R"));
    guest->Get<ModelRenderer>()->SetModel(Resources::Load<Model>("Model/Resident"));
    EXPECT_EQ(names(), dressed);
    // A Ref turns false when its object is destroyed, so this shows that the things lived through
    // both changes and were not made anew.
    EXPECT_THAT(things, Each(testing::ResultOf([](const auto& thing) { return bool(thing); }, true)));
    EXPECT_EQ(things[0]->Parent()->Parent()->Name(), "Bip001 Head");
}

TEST(ModelRenderer, WearsTheColoursOfItsTemplateInEveryShape) {
    const auto skin = [](SceneObject* folk) {
        const auto* renderer = folk->GetInChildren<MeshRenderer>();
        for (int i = 0; i < renderer->MaterialCount(); ++i)
            if (renderer->SharedMaterial(i).Name() == "Skin") return renderer->SharedMaterial(i).Colour("_Base_Color");
        return glm::vec4(0);
    };
    const glm::vec4 green(0, 1, 0, 1);
    SceneObject* painted =
        Template::Parse("Painted  ModelRenderer model=Model/Resident colours.Skin=#00ff00\n", "Painted.txt")->Build();
    SceneObject* plain = Template::Parse("Plain  ModelRenderer model=Model/Resident\n", "Plain.txt")->Build();
    EXPECT_EQ(skin(painted), green);
    EXPECT_NE(skin(plain), green);
    plain->Get<ModelRenderer>()->ColourLike(*painted->Get<ModelRenderer>());
    EXPECT_EQ(skin(plain), green);
    // The template's colour belongs to the renderer rather than to the model, so the next model
    // wears it as well.
    painted->Get<ModelRenderer>()->SetModel(Resources::Load<Model>("Model/Child"));
    EXPECT_EQ(skin(painted), green);
}

TEST(Model, FolkAreMadeOfFewerTrianglesFromAfar) {
    for (const char* name : {"Model/Resident", "Model/Sprout", "Model/Workers/Sully", "Model/Hedgehog"}) {
        const auto& near = Resources::Load<Model>(name)->meshes.front();
        ASSERT_TRUE(near->fromAfar) << name;
        EXPECT_LT(near->fromAfar->indices.size() * 2, near->indices.size()) << name;
        EXPECT_LT(glm::distance(near->fromAfar->high, near->high), 0.1f) << name;
    }
}

TEST(Renderer, AnObjectsOwnMaterialLeavesTheOthersAlone) {
    const auto model = Model::Read(MakeLeaf());
    SceneObject* one = SceneObject::Create("One");
    SceneObject* other = SceneObject::Create("Other");
    model->Build(one);
    model->Build(other);
    auto* painted = one->GetInChildren<MeshRenderer>();
    const glm::vec4 red(1, 0, 0, 1);
    painted->OwnMaterial().SetColour("_Base_Color", red);
    EXPECT_EQ(painted->SharedMaterial().Colour("_Base_Color"), red);
    EXPECT_EQ(other->GetInChildren<MeshRenderer>()->SharedMaterial().Colour("_Base_Color"), glm::vec4(0, 1, 0, 1));

    auto shared = std::make_shared<Material>("Shared");
    painted->SetMaterial(0, shared);
    // The colour is changed after SetMaterial, so the check shows that the renderer refers to this
    // very material and not to a copy.
    shared->SetColour("_Base_Color", glm::vec4(0.5f));
    EXPECT_EQ(painted->SharedMaterial().Colour("_Base_Color"), glm::vec4(0.5f));
}
}  // namespace
