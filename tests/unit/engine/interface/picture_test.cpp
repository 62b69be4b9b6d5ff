/*
 * Draws scenes and canvases into a small window and judges them by the colours of single pixels,
 * by whole pictures compared with each other, or by counts of meshes, triangles and textures. A
 * test builds its objects, lets Air settle where light matters, runs frames, and then reads either
 * through Device::Capture, whose rows count from the top, or with glReadPixels after
 * Picture::Draw, whose rows count from the bottom. Many tests look both soon after a change and
 * some thirty frames later, because what has come to rest may be drawn in another way and must
 * look the same. Quality, render scale and window size are shared by the tests, so changes to them
 * reach beyond one test.
 */
#include <chrono>
#include <numbers>
#include <thread>

#include <epoxy/gl.h>
#include <gmock/gmock.h>

#include "engine/interface/atlas.h"
#include "engine/interface/image.h"
#include "engine/interface/opacity_group.h"
#include "engine/interface/raw_image.h"
#include "engine/interface/rounded_rectangle.h"
#include "engine/log.h"
#include "engine/picture/air.h"
#include "engine/picture/camera.h"
#include "engine/picture/material.h"
#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/model.h"
#include "engine/picture/model_renderer.h"
#include "engine/picture/painter.h"
#include "engine/picture/particle_system.h"
#include "engine/picture/picture.h"
#include "engine/picture/pixels.h"
#include "engine/picture/shader.h"
#include "engine/picture/sun.h"
#include "engine/picture/texture.h"
#include "engine/resources.h"
#include "engine/text_template.h"
#include "engine/time.h"
#include "interface_stage.h"

namespace {
constexpr glm::u8vec4 Red{255, 0, 0, 255}, Blue{0, 0, 255, 255}, White{255, 255, 255, 255}, Black{0, 0, 0, 255};

// What a player really sees of pictures on screens.
class PictureOnScreenTest : public InterfaceStage {
protected:
    static constexpr int Side = 100;  // pixels of each square below

    void SetUp() override {
        // The device is opened by the first test that needs it and stays open for the next ones.
        // Where none can be opened, the test is skipped before any object is made.
        if (!Device::IsOpen() && !Device::Open({2 * Side, 2 * Side}, false, "")) GTEST_SKIP() << "no picture here";
        InterfaceStage::SetUp();
        // Needed for each test anew, since a test may leave the window at another size.
        Device::SetSize({2 * Side, 2 * Side});
    }

    // The text serves twice, as the object's name and as the place to anchor it. The size is
    // divided by the scale of the canvas, so the square covers 100 × 100 pixels of the window
    // whatever a canvas unit measures.
    template<class T> T& Square(const char* at) {
        SceneObject* object = SceneObject::Create(at, m_canvas->Owner());
        Anchors anchors;
        EXPECT_TRUE(TextForm<Anchors>::Read(at, anchors));
        object->Add<Rect>()->SetPlace(anchors);
        object->Get<Rect>()->SetSize(glm::vec2(Side / CanvasKeeper::PixelsPerUnit()));
        return *object->Add<T>();
    }

    // A square that lies flat.
    static SceneObject* Paper(float side, const glm::vec3& at, uint8_t white = 255) {
        // The corners lie at plus and minus side, so the paper is twice as wide as the number
        // given: Paper(5) spans -5 to 5.
        auto mesh = std::make_shared<Mesh>();
        for (const glm::vec2 corner : {glm::vec2(-1, -1), {-1, 1}, {1, 1}, {1, -1}})
            mesh->vertices.push_back({.position = {corner.x * side, 0, corner.y * side},
                                      .normal = Mesh::PackNormal({0, 1, 0}),
                                      .colour = {white, white, white, 0}});
        // Two triangles that share the diagonal from corner 0 to corner 2, wound so that the front
        // is above, where the normal points.
        mesh->indices = {0, 2, 1, 0, 3, 2};
        mesh->opaqueIndices = mesh->indices.size();
        mesh->materials = {std::make_shared<Material>("Paper")};
        // Has to come after the corners are in place, as the box is taken from them.
        mesh->MeasureBox();
        SceneObject* object = SceneObject::Create("Paper");
        object->Add<MeshRenderer>()->SetMesh(mesh);
        object->SetPosition(at);
        return object;
    }
};
}  // namespace

TEST_F(PictureOnScreenTest, AMirroredModelLooksLikeItsMirrorImage) {
    // A card that is red on the left and blue on the right, seen from its front only.
    auto card = std::make_shared<Mesh>();
    // The red half spans -1 to 0 and the blue one 0 to 1. Each has four corners of its own, so the
    // indices below start from the first of them.
    for (const auto& [colour, left] : {std::pair(Red, -1.0f), {Blue, 0.0f}}) {
        const auto first = static_cast<uint32_t>(card->vertices.size());
        for (const glm::vec2 corner : {glm::vec2(0, -1), {0, 1}, {1, 1}, {1, -1}})
            card->vertices.push_back({.position = {left + corner.x, corner.y, 0},
                                      .normal = Mesh::PackNormal({0, 0, -1}),
                                      .colour = {colour.r, colour.g, colour.b, 0}});
        for (const uint32_t index : {0, 2, 1, 0, 3, 2}) card->indices.push_back(first + index);
    }
    card->opaqueIndices = card->indices.size();
    card->materials = {std::make_shared<Material>("Paper")};
    card->MeasureBox();
    // The card on the left keeps its scale of 1, the one on the right gets -1. A negative scale
    // also turns the winding of the triangles around; if that were not made up for, a card seen
    // from its front only would vanish.
    for (const float side : {-1.0f, 1.0f}) {
        SceneObject* object = SceneObject::Create("Card");
        object->Add<MeshRenderer>()->SetMesh(card);
        object->SetPosition({side * 1.2f, 0, 0});
        object->SetLocalScale({-side, 1, 1});
    }
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetPosition({0, 0, -6});
    eye->Add<Camera>();
    Frame();
    const Pixels seen = Device::Capture();
    std::string colours;
    // Two points on each card, half a unit from its middle. On the mirrored card 0.7 is (0.7 -
    // 1.2) / -1 = 0.5, which is blue, and 1.7 is -0.5, which is red.
    for (const float x : {-1.7f, -0.7f, 0.7f, 1.7f}) {
        const glm::vec2 place = eye->Get<Camera>()->WorldToScreen({x, 0, 0});
        const glm::u8vec4 colour = seen.At(static_cast<int>(place.x), static_cast<int>(place.y));
        colours += colour.r > colour.b ? "red " : colour.b > colour.r ? "blue " : "nothing ";
    }
    EXPECT_EQ(colours, "red blue blue red ");
}

TEST_F(PictureOnScreenTest, APatternStaysOnTheMaterialThatHasIt) {
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetPosition({0, 0.5f, -3});
    eye->Add<Camera>();
    SceneObject* folk[2];
    // Each pointer is taken by reference and filled before it is compared, so the first one equals
    // folk[0] and goes to the left, the second to the right.
    for (SceneObject*& one : folk) {
        one = Template::Parse("Folk ModelRenderer model=Model/Resident colours.Skin=#ff0000", "folk")->Build();
        one->SetPosition({one == folk[0] ? -0.6f : 0.6f, 0, 0});
    }
    auto* dressed = folk[0]->GetInChildren<MeshRenderer>();
    // Only the first figure's skin is exchanged, and for a copy of the loaded material, so the one
    // that Resources hands out stays as it is.
    for (int i = 0; i < dressed->MaterialCount(); ++i)
        if (dressed->SharedMaterial(i).Name() == "Skin")
            dressed->SetMaterial(i, std::make_shared<Material>(*Resources::Load<Material>("Model/Materials/Rainbow")));
    Frame();
    const Pixels seen = Device::Capture();
    // Which of red, green and blue is the strongest, from the belly up.
    const auto tones = [&](const SceneObject& one) {
        std::set<int> strongest;
        for (float height = 0.2f; height < 0.95f; height += 0.05f) {
            const glm::vec2 place = eye->Get<Camera>()->WorldToScreen(one.Position() + glm::vec3(0, height, 0));
            const glm::u8vec4 colour = seen.At(static_cast<int>(place.x), static_cast<int>(place.y));
            strongest.insert(colour.r > std::max(colour.g, colour.b) ? 0 : colour.g > colour.b ? 1 : 2);
        }
        return strongest;
    };
    // All three colours turn up on the figure with the pattern, while on its neighbour red leads
    // at every height. A pattern that spread to the neighbour would bring a 1 or a 2 into its set.
    EXPECT_EQ(tones(*folk[0]).size(), 3u);
    EXPECT_EQ(tones(*folk[1]), std::set{0});
}

TEST_F(PictureOnScreenTest, WhatHasStoodStillForLongTakesItsShadowAlong) {
    Paper(5, {0, 0, 0});
    SceneObject* roof = Paper(1, {-2, 3, 0});
    SceneObject* sun = SceneObject::Create("Sun");
    sun->Add<Sun>();
    sun->LookAt({0, -1, 0});
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetPosition({0, 4, -12});
    eye->Add<Camera>();
    eye->LookAt({0, 0, 0});
    Air::Settle();

    // Draws the given number of frames and then tells of three places on the floor whether they
    // are lit. The eye looks at the origin, so all three lie in the middle row of the window, and
    // only their x has to be worked out.
    const auto lit = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            Frame();
            Picture::Draw();
        }
        std::string places;
        for (const float x : {-2.0f, 0.0f, 2.0f}) {
            glm::u8vec4 seen{0};
            const auto at = static_cast<int>(eye->Get<Camera>()->WorldToScreen({x, 0, 0}).x);
            glReadPixels(at, Side, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &seen);
            places += seen.r > 200 ? "light " : "dark ";
        }
        return places;
    };
    // Three frames are too few to count as standing still, thirty are enough; the shadow has to be
    // right in both states and on the way from one to the other.
    constexpr int Soon = 3, Long = 30;
    EXPECT_EQ(lit(Long), "dark light light ");
    roof->SetPosition({2, 3, 0});
    EXPECT_EQ(lit(Soon), "light light dark ");
    EXPECT_EQ(lit(Long), "light light dark ");
    // The light now goes 2 to the left for every 3 down. The roof is 3 high at x = 2, so its
    // shadow falls at 0.
    sun->LookAt(sun->Position() + glm::vec3(-2, -3, 0));
    EXPECT_EQ(lit(Soon), "light dark light ");
    EXPECT_EQ(lit(Long), "light dark light ");
    // With the same slant a roof at 4 throws its shadow at 2.
    roof->SetPosition({4, 3, 0});
    // The world goes on for four steps without a picture being drawn. The very next picture
    // already has to have the shadow in its new place.
    for (int i = 0; i < 4; ++i) World::Frame(0.1);
    EXPECT_EQ(lit(1), "light light dark ") << "behind other programs";
    Picture::SetQuality(Picture::Quality::Low);
    EXPECT_EQ(lit(1), "light light light ") << "a picture without shadows";
    Picture::SetQuality(Picture::Quality::High);
    EXPECT_EQ(lit(Soon), "light light dark ");
    roof->SetActive(false);
    EXPECT_EQ(lit(Soon), "light light light ");
}

TEST_F(PictureOnScreenTest, ALowSunOutshinesLampsAndLeavesWhatIsPaleItsColour) {
    constexpr uint8_t Pale = 230;
    Paper(5, {0, 0, 0}, Pale);
    Template::Parse("Lamp ModelRenderer model=Model/Lamp castsShadow=off position=1,0,1", "lamp")->Build();
    SceneObject* sun = SceneObject::Create("Sun");
    sun->Add<Sun>();
    sun->LookAt({0, -1, 0});
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetPosition({0, 4, -8});
    eye->Add<Camera>();
    eye->LookAt({0, 0, 0});
    // Builds an hour, looks at the middle of the picture and takes the hour away again, so that
    // the next call has only its own Air to settle on.
    const auto seen = [](const char* hour) {
        SceneObject* air = Template::Parse(hour, "hour")->Build();
        Air::Settle();
        Frame();
        air->DestroyNow();
        return Device::Capture().At(Side, Side);
    };
    const glm::u8vec4 evening = seen("Evening  Air sun=#ffc27e light=1.7");
    EXPECT_LT(evening.g, 255) << "with red and green at their end it is yellow";
    // Compared exactly: with a light of 1.7 the lamps may not change the pixel at all, whereas at
    // night they have to add more than 10.
    EXPECT_EQ(seen("Evening  Air sun=#ffc27e light=1.7 lamps=0.6"), evening);
    EXPECT_GT(seen("Night  Air light=0.3 lamps=0.6").g, seen("Night  Air light=0.3").g + 10);
}

TEST_F(PictureOnScreenTest, WhoIsLookedAtCloselyKeepsTheirColoursInTheDark) {
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetPosition({0, 4, -8});
    auto* camera = eye->Add<Camera>();
    eye->LookAt({0, 0, 0});
    SceneObject* somebody = SceneObject::Create("Somebody");
    Paper(1, {0, 0, 0}, 230)->SetParent(somebody);
    Template::Parse("Heaven  Sky", "sky")->Build();
    // Strength 0 and 1 are read with all else the same, so the difference is what the clearing
    // itself does to the somebody it is about. The paper is made a child of that object and counts
    // as part of it.
    const auto seen = [&](float strength) {
        camera->SetClearing({.of = somebody, .height = 1, .strength = strength});
        Frame();
        return glm::ivec3(Device::Capture().At(Side, Side));
    };
    const glm::ivec3 day = seen(0);
    EXPECT_EQ(seen(1), day) << "there is light enough";

    Template::Parse("Night  Air shade=#5f74bc light=0.62 ground=#3b4a80 lamps=1.4", "night")->Build();
    Air::Settle();
    const glm::ivec3 dark = seen(0), light = seen(1);
    EXPECT_GT(light.r, dark.r + 40);
    EXPECT_LT(light.r, day.r) << "it is still night";
    // Blue minus red is the tint of the night; on a pale surface it has to shrink by more than 10
    // and not merely grow brighter with the rest.
    EXPECT_LT(light.b - light.r, dark.b - dark.r - 10) << "what is white looks less blue";

    Template::Parse("Lamp ModelRenderer model=Model/Lamp position=0.4,0,0.4", "lamp")->Build();
    seen(1);
    const glm::ivec3 besideLamp = seen(0), both = seen(1);
    EXPECT_LT(both.r, 250) << "nobody is too bright";
    // If the clearing adds 60 in plain darkness, it may add less than 40 beside a lamp.
    EXPECT_LT(both.r - besideLamp.r, (light.r - dark.r) * 2 / 3) << "who has a lamp needs less";
}

TEST_F(PictureOnScreenTest, ALampOnATowerTakesNoLightFromThoseBelow) {
    Paper(5, {0, 0, 0}, 200);
    // Each call leaves its lamp standing. The second reading thus has both lamps in it, and the
    // one high up may add light but not take away any that the low one gives.
    const auto light = [](const char* place) {
        Template::Parse(std::string("Lamp ModelRenderer model=Model/Lamp position=") + place, "lamp")->Build();
        Frame();
        return Device::Capture().At(Side, Side).r;
    };
    Template::Parse("Night  Air light=0.3 lamps=0.6", "night")->Build();
    Air::Settle();
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetPosition({0, 4, -8});
    eye->Add<Camera>();
    eye->LookAt({0, 0, 0});
    const int low = light("1,0,1");
    // A lamp 4.5 above the floor, while the first stands on it.
    EXPECT_GE(light("-1,4.5,1"), low);
}

TEST_F(PictureOnScreenTest, AThingAtRestLooksAsItDidBefore) {
    SceneObject* house = Template::Parse("House ModelRenderer model=Model/Store rotation=0,200,0", "house")->Build();
    SceneObject* eye = SceneObject::Create("Eye");
    eye->Add<Camera>();
    SceneObject* sun = SceneObject::Create("Sun");
    sun->Add<Sun>();
    sun->LookAt({-0.4f, -1, 0.6f});
    Air::Settle();
    // Returns the whole window as drawn by the last of these frames, so that two moments can be
    // compared pixel by pixel.
    const auto seen = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            Frame();
            Picture::Draw();
        }
        std::vector<glm::u8vec4> colours(4 * Side * Side);
        glReadPixels(0, 0, 2 * Side, 2 * Side, GL_RGBA, GL_UNSIGNED_BYTE, colours.data());
        return colours;
    };
    constexpr int Soon = 5, Long = 30;
    SceneObject* part = house->Find("Grade_2");
    // The changes add up: every step starts from the scene that the one before has left, so their
    // order is part of the test. The part changed last, for instance, is already aside, mirrored
    // and red when it goes.
    const struct {
        const char* what;
        std::function<void()> change;
    } changes[] = {
        {"partly behind the eye", [&] { eye->SetPosition({0.4f, 1.5f, -2}); }},
        {"whole", [&] { eye->SetPosition({0, 5, -7}); }},
        {"one part aside", [&] { part->SetLocalPosition({0.5f, 0.2f, 0}); }},
        {"mirrored", [&] { house->SetLocalScale({-1, 1, 1}); }},
        {"in another colour",
         [&] { part->Get<MeshRenderer>()->OwnMaterial(0).SetColour(Material::BaseColour, {1, 0, 0, 1}); }},
        {"with a part less", [&] { part->SetActive(false); }},
    };
    std::vector<glm::u8vec4> last;
    for (const auto& [what, change] : changes) {
        change();
        eye->LookAt({0, 1, 0});
        // Five frames after the change and thirty more after that, with nothing altered in
        // between, so any difference comes from the way of drawing.
        const auto moved = seen(Soon);
        const auto rested = seen(Long);
        int others = 0;
        for (size_t i = 0; i < moved.size(); ++i) {
            // Widened to signed numbers first, since bytes would wrap around: 3 - 5 would be 254.
            const glm::ivec4 apart = glm::abs(glm::ivec4(moved[i]) - glm::ivec4(rested[i]));
            others += std::max({apart.r, apart.g, apart.b}) > 8;
        }
        // Fewer than 20 of the 40000 pixels may be off by more than 8 in one of their colours,
        // which leaves room for single pixels along edges.
        EXPECT_LT(others, 20) << what;
        // Each change also has to be visible, or the comparison above would prove nothing. The
        // first one is compared with an empty list and therefore always differs.
        EXPECT_TRUE(rested != std::exchange(last, rested)) << what;
    }
}

TEST_F(PictureOnScreenTest, AScreenAtRestLooksAsItDidBefore) {
    auto* camera = SceneObject::Create("Eye")->Add<Camera>();
    for (const Field& field : TypeOf<Camera>().fields)
        if (field.name == "m_background") ReadValue(field.type(), field.In(camera), "#ff8000");
    // One red pixel, which the last step turns blue in place: the RawImage keeps pointing to the
    // same texture, and still the screen at rest has to notice.
    Texture changing(Pixels{{1, 1}, {Red}});
    const auto fill = [&] {
        // The panel in the middle is the only one that can be seen through, which tests blending
        // with the orange behind it.
        for (const char* at : {"top-left", "center", "bottom-right"}) {
            auto& panel = Square<RoundedRectangle>(at);
            panel.SetRadius(30 / CanvasKeeper::PixelsPerUnit());
            panel.SetColor({0.2f, 0.4f, 1, at[0] == 'c' ? 0.4f : 1});
        }
    };
    const auto seen = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            Frame();
            Picture::Draw();
        }
        std::vector<glm::u8vec4> colours(4 * Side * Side);
        glReadPixels(0, 0, 2 * Side, 2 * Side, GL_RGBA, GL_UNSIGNED_BYTE, colours.data());
        return colours;
    };
    constexpr int Long = 30;
    const struct {
        const char* what;
        std::function<void()> change;
    } changes[] = {
        {"panels", fill},
        {"one of them gone", [&] { m_canvas->Owner()->Children().front()->SetActive(false); }},
        {"all paler", [&] { m_canvas->Owner()->Add<OpacityGroup>()->SetOpacity(0.5f); }},
        {"with a texture", [&] { Square<RawImage>("bottom-left").SetTexture(&changing); }},
        {"that changes", [&] { changing.Update({0, 0}, {1, 1}, std::array<uint8_t, 4>{0, 0, 255, 255}); }},
    };
    std::vector<glm::u8vec4> last;
    for (const auto& [what, change] : changes) {
        change();
        const auto moved = seen(1);
        const auto rested = seen(Long);
        int apart = 0;
        for (size_t i = 0; i < moved.size(); ++i)
            for (int part = 0; part < 3; ++part) apart = std::max(apart, std::abs(moved[i][part] - rested[i][part]));
        // Stricter than for the world: no pixel may differ by more than 2 in red, green or blue.
        EXPECT_LE(apart, 2) << what;
        // Here the first frame after the change is compared with the last picture before it, so a
        // change that shows late fails.
        EXPECT_TRUE(moved != std::exchange(last, rested)) << what;
    }
}

TEST_F(PictureOnScreenTest, ScreensAtRestGetAPictureOneByOneAndGiveItBack) {
    Canvas* above = MakeCanvas("Above", 1);
    for (const Canvas* canvas : {m_canvas, above})
        for (int i = 0; i < 20; ++i) {
            SceneObject* panel = SceneObject::Create("Panel", canvas->Owner());
            panel->Add<Rect>()->SetSize(glm::vec2(Side / CanvasKeeper::PixelsPerUnit()));
            panel->Add<RoundedRectangle>()->SetRadius(30);
        }
    // Draws one frame and then asks OpenGL about each name from 1 to 9999. Textures are not told
    // apart, so only differences between two counts mean something.
    const auto texturesAfterFrame = [] {
        Frame();
        Picture::Draw();
        int count = 0;
        for (GLuint name = 1; name < 10000; ++name) count += glIsTexture(name);
        return count;
    };
    const auto show = [&](bool shown) {
        for (const Canvas* canvas : {m_canvas, above}) canvas->Owner()->SetActive(shown);
    };
    for (int i = 0; i < 30; ++i) texturesAfterFrame();  // what pictures are taken with stays
    // The count with both screens hidden is the ground that all later ones are measured from.
    show(false);
    const int without = texturesAfterFrame();
    show(true);
    int last = without;
    for (int i = 0; i < 30; ++i) {
        const int now = texturesAfterFrame();
        // Both screens come to rest at the same time, but no frame may add more than one texture.
        EXPECT_LE(now, last + 1);
        last = now;
    }
    // One texture for each of the two screens, and none for single panels.
    EXPECT_EQ(last, without + 2);
    above->Owner()->SetActive(false);
    EXPECT_EQ(texturesAfterFrame(), without + 1) << "hidden";
    // The canvas itself stays active here; that nothing is left on it has to be enough to give its
    // texture back.
    for (SceneObject* panel : m_canvas->Owner()->Children()) panel->SetActive(false);
    EXPECT_EQ(texturesAfterFrame(), without) << "emptied";
}

TEST_F(PictureOnScreenTest, APartThatFailsLeavesTheOthersAlone) {
    // A part whose drawing always fails. Its class name and the name of its square turn up in the
    // message that is expected below.
    class Torn : public InterfacePart {
        void AddTo(Fingerprint&) const override {}
        void Draw(Brush&, const Area&) const override { throw std::runtime_error("torn"); }
    };
    const Texture blue(Pixels{{1, 1}, {Blue}});
    Square<Torn>("top-left");
    Square<RawImage>("top-right").SetTexture(&blue);
    const Log::Capture log;
    Frame();
    // Just inside the upper left corner of the blue square, which was made after the torn one and
    // still has to appear.
    EXPECT_EQ(Device::Capture().At(Side + 5, 5), Blue);
    EXPECT_THAT(log.Errors(), testing::ElementsAre("Draw of Torn on Canvas/top-left: torn"));
}

TEST_F(PictureOnScreenTest, AMeshLeavesTheDeviceWithItsLastOwner) {
    SceneObject::Create("Eye")->Add<Camera>();
    // Returns how many meshes the last of these frames knew of; the tests below use only how that
    // number differs from the start.
    const auto count = [&](int frames) {
        for (int i = 0; i < frames; ++i) {
            Frame();
            Picture::Draw();
        }
        return Picture::LastFrame().meshes;
    };
    const int before = count(2);
    for (const int frames : {1, 30}) {  // also when it has come to rest
        auto mesh = std::make_shared<Mesh>();
        mesh->vertices.resize(3);
        mesh->indices = {0, 1, 2};
        mesh->opaqueIndices = 3;
        mesh->materials = {std::make_shared<Material>("Paper")};
        SceneObject* card = SceneObject::Create("Card");
        // The mesh is moved into the renderer, which leaves no other owner here. When the card is
        // destroyed the mesh goes with it, and the count has to fall back.
        card->Add<MeshRenderer>()->SetMesh(std::move(mesh));
        EXPECT_EQ(count(frames), before + 1);
        card->DestroyNow();
        EXPECT_EQ(count(2), before) << "after " << frames << " frames";
    }
}

TEST_F(PictureOnScreenTest, AWorldDrawnInFewerPixelsKeepsItsColours) {
    auto* camera = SceneObject::Create("Eye")->Add<Camera>();
    for (const Field& field : TypeOf<Camera>().fields)
        if (field.name == "m_background") ReadValue(field.type(), field.In(camera), "#ff8000");
    Picture::SetRenderScale(0.5f);
    Frame();
    Picture::Draw();
    // Put back before anything is checked, since a failing ASSERT leaves the test at once and
    // would hand half the scale on to the next one.
    Picture::SetRenderScale(1);
    // Walks along the diagonal in steps of 9, which gives 23 points from corner to corner, so
    // edges and middle are both covered.
    for (int at = 0; at < 2 * Side; at += 9) {
        glm::u8vec4 seen{0};
        glReadPixels(at, at, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &seen);
        ASSERT_EQ(glm::u8vec3(seen), glm::u8vec3(255, 128, 0)) << at;
    }
}

TEST_F(PictureOnScreenTest, NothingHidesWhomTheCameraKeepsTheViewOf) {
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetPosition({0, 0.5f, -6});
    auto* camera = eye->Add<Camera>();
    // Paper turned upright, so that its upper side faces the eye at negative z.
    const auto card = [](float side, float distance, uint8_t white) {
        SceneObject* one = Paper(side, {0, 0.5f, distance}, white);
        one->SetRotation(glm::angleAxis(-glm::half_pi<float>(), glm::vec3(1, 0, 0)));
        return one;
    };
    // The bright card stands at 0 and the dark one before it at -3, halfway to the eye at -6. A
    // green above 150 thus means that the look goes past the wall.
    SceneObject* sky = card(2, 0, 255);
    SceneObject* wall = card(2, -3, 90);
    // Whether somebody is seen there, and not the wall, which a finger then has to pass.
    const auto sees = [&](const glm::vec3& place) {
        // WorldToScreen counts y from the bottom and the captured picture from the top, so the row
        // is turned around for reading.
        const glm::ivec2 at = camera->WorldToScreen(place);
        const Pixels seen = Device::Capture();
        const bool isSeen = seen.At(at.x, seen.size.y - 1 - at.y).g > 150;
        // How far along the line from eye to place the wall's plane is met. For the belly it is 3
        // / 6 = 0.5, the point 0, 0.5, -3. LeavesOut has to answer for that point just as the
        // picture does.
        const float share = (wall->Position().z - eye->Position().z) / (place.z - eye->Position().z);
        EXPECT_EQ(camera->LeavesOut(*wall, glm::mix(eye->Position(), place, share)), isSeen);
        return isSeen;
    };
    constexpr glm::vec3 Belly{0, 0.5f, 0}, Aside{1.2f, 0.5f, 0}, Ground{0, -0.5f, 0};
    for (const int frames : {1, 30}) {  // also when all stands still
        for (int i = 0; i < frames; ++i) Frame(), Picture::Draw();
        camera->SetClearing({});
        EXPECT_FALSE(sees(Belly));
        // Without a width only what stands right before the person opens: the belly at the middle
        // is seen, while 1.2 to the side and half a unit below the feet the wall stays.
        camera->SetClearing({.feet = {0, 0, 0}, .height = 1, .depth = 0.5f, .whole = 1 << 6, .strength = 1});
        EXPECT_TRUE(sees(Belly));
        EXPECT_FALSE(sees(Aside));
        EXPECT_FALSE(sees(Ground));
        camera->SetClearing(
            {.feet = {0, 0, 0}, .height = 1, .depth = 0.5f, .whole = 1 << 6, .strength = 1, .width = 1});
        EXPECT_TRUE(sees(Belly));
        EXPECT_TRUE(sees(Aside)) << "nothing of it is left in the picture";
        EXPECT_FALSE(sees(Ground));
    }
    // Tilts the eye upwards, so that the place asked for lies above the wall's middle. The
    // clearing of the last round, with its width, stays in force up to the next SetClearing.
    eye->SetRotation(glm::angleAxis(-0.28f, glm::vec3(1, 0, 0)));
    sky->SetPosition({0, 3, 0});
    wall->SetPosition({0, 0.5f, -4});
    EXPECT_TRUE(sees({0, 4.4f, 0})) << "though they are at the bottom of the picture";
    sky->SetPosition({0, 0.5f, 0});
    // In glm's order w comes first, so this is no rotation at all.
    eye->SetRotation({1, 0, 0, 0});
    // The wall is 4 wide and now spans -0.2 to 3.8, so it covers the belly by no more than 0.2.
    wall->SetPosition({1.8f, 0.5f, -3});
    EXPECT_TRUE(sees(Belly)) << "only its edge stands before them";
    wall->SetPosition({0, 0.5f, -3});
    // Layer 6 is the one named in whole as 1 << 6, and what is on such a layer is not opened.
    wall->SetLayer(6);
    EXPECT_FALSE(sees(Belly)) << "it is somebody else";
    wall->SetLayer(0);
    camera->SetClearing({.of = wall, .feet = {0, 0, 0}, .height = 1, .depth = 0.5f, .strength = 1});
    EXPECT_FALSE(sees(Belly)) << "it belongs to them";
    camera->SetClearing({.feet = {0, 0, 0}, .height = 1, .depth = 0.5f, .strength = 1});
    // At 0.3 before the feet the wall is nearer than the depth of 0.5, and what is that near is
    // left standing.
    wall->SetPosition({0, 0.5f, -0.3f});
    EXPECT_FALSE(sees(Belly)) << "they hold it";

    camera->SetClearing({});
    // The picture with no clearing at all, which the next ones have to equal in every pixel.
    const std::vector<glm::u8vec4> whole = Device::Capture().colours;
    // The eye is at -6, so the feet are first just behind it and then well behind it.
    for (const float behind : {-6.2f, -9.0f}) {
        camera->SetClearing({.feet = {0, 0, behind}, .height = 1, .depth = 0.5f, .strength = 1});
        EXPECT_EQ(Device::Capture().colours, whole) << "the eye has passed whom it was about";
    }
}

TEST_F(PictureOnScreenTest, NothingVanishesWhileAShaderIsMadeForItsNewLook) {
    Paper(2, {0, 0, 3})->SetRotation(glm::angleAxis(-glm::half_pi<float>(), glm::vec3(1, 0, 0)));
    auto* camera = SceneObject::Create("Eye")->Add<Camera>();
    camera->SetDepthOfField({.distance = 6, .blur = 1});
    Frame();
    Painter painter;
    // Draws through a painter of its own, without Frame or Picture::Draw, so that BeginPicture
    // alone decides how shaders are treated.
    const auto drawn = [&] {
        painter.DrawCameras(1, false, Picture::Quality::High, {});
        return Device::Read(painter.BindWorld()).At(Side, Side);
    };
    Shader::BeginPicture(false);
    const glm::u8vec4 before = drawn();
    // Makes sure the card is there at first; otherwise two empty pictures would count as equal.
    EXPECT_GT(before.r, 100) << "it stands there";

    // The card at 3 stands between the eye and the feet at 6, so it is drawn in the way a clearing
    // asks for. A strength of 0.01 changes next to nothing to be seen, which allows an exact
    // comparison.
    camera->SetClearing({.feet = {0, 0, 6}, .height = 1, .depth = 0.5f, .strength = 0.01f});
    Shader::BeginPicture(true);
    Shader slow("void main() { gl_Position = vec4(0); }", "out vec4 oColour; void main() { oColour = vec4(1); }");
    slow.Use();
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
    EXPECT_EQ(drawn(), before);  // also if another test has had it made
    // The setting is shared, so it is put back for whatever is drawn next.
    Shader::BeginPicture(false);
}

TEST_F(PictureOnScreenTest, WhatFadesGoesLittleByLittleWithItsOutline) {
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetPosition({0, 3, 0});
    // A quarter turn about x makes the eye look straight down on the paper.
    eye->SetRotation(glm::angleAxis(glm::half_pi<float>(), glm::vec3(1, 0, 0)));
    eye->Add<Camera>();
    auto* card = Paper(1, {0, 0, 0}, 255)->Get<MeshRenderer>();
    card->SetOutline({1, 1, 1, 1}, 20);
    // Adds up the green of the whole window, so the outline counts as well as the card, wherever
    // it reaches.
    const auto brightness = [] {
        const Pixels seen = Device::Capture();
        double sum = 0;
        for (const glm::u8vec4& each : seen.colours) sum += each.g;
        return sum;
    };
    for (const int frames : {1, 30}) {  // also when it has come to rest
        card->SetOpacity(1);
        for (int i = 0; i < frames; ++i) Frame(), Picture::Draw();
        const double whole = brightness();
        card->SetOpacity(0);
        // The picture without the card is taken off below, so the background does not matter. No
        // Frame runs between SetOpacity and the capture, so each new opacity has to show at once.
        const double nothing = brightness();
        for (const float opacity : {0.25f, 0.5f, 0.75f}) {
            card->SetOpacity(opacity);
            // At 0.25 the card and its outline together may give between 0.18 and 0.32 of their
            // full brightness. An outline that stayed whole, or went at once, would miss this.
            EXPECT_NEAR((brightness() - nothing) / (whole - nothing), opacity, 0.07f);
        }
    }
}

TEST_F(PictureOnScreenTest, AnOutlineIsSharpBeforeWhatIsSoft) {
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetPosition({0, 3, 0});
    eye->SetRotation(glm::angleAxis(glm::half_pi<float>(), glm::vec3(1, 0, 0)));
    auto* camera = eye->Add<Camera>();
    // The focus lies at 3, which is just how far the eye is above the card, while the ground at
    // -60 is deep in the blur.
    camera->SetDepthOfField({.distance = 3, .blur = 1});
    auto* card = Paper(0.5f, {0, 0, 0}, 0)->Get<MeshRenderer>();
    card->SetOutline({1, 1, 1, 1}, 50);
    Paper(90, {0, -60, 0}, 0);
    Frame();
    const glm::ivec2 edge = camera->WorldToScreen({0.5f, 0, 0});
    // Four pixels outside the card's right edge. Card and ground are both black, so brightness
    // there can only come from the white outline, and a blurred one would fall below 200.
    EXPECT_GT(Device::Capture().At(edge.x + 4, edge.y).r, 200);
}

TEST_F(PictureOnScreenTest, LightThatShinesIsSeenBeforeBrightGroundAtAllHours) {
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetPosition({0, 40, 0});
    eye->SetRotation(glm::angleAxis(glm::half_pi<float>(), glm::vec3(1, 0, 0)));
    eye->Add<Camera>();
    Paper(30, {0, 0, 0}, 240);
    // Red minus blue: the pale ground gives little of it, golden light much, however bright the
    // hour.
    const auto gold = [] {
        const glm::u8vec4 seen = Device::Capture().At(Side, Side);
        return seen.r - seen.b;
    };
    for (const char* hour : {"Day  Air  Sun  rotation=60,0,0", "Night  Air light=0.3 lamps=1"}) {
        SceneObject* air = Template::Parse(hour, "hour")->Build();
        Air::Settle();
        Frame();
        // Taken anew for each hour, because the light of the hour has a tint of its own.
        const int ground = gold();
        // A single particle that stands still. It is 3 wide and 1 aside of the middle, so it still
        // covers the pixel that is read.
        SceneObject* light = Template::Parse("Light  position=1,1,0  ParticleSystem shape=Shine rate=0 burst=1 life=9 "
                                             "velocity=0,0,0 size=3,3 colours=#ffb61e",
                                             "light")
                                 ->Build();
        for (int i = 0; i < 60; ++i) Frame();
        EXPECT_GT(gold(), ground + 60) << hour;
        light->DestroyNow();
        air->DestroyNow();
    }
}

TEST_F(PictureOnScreenTest, ParticlesFlyOverTheirCanvas) {
    SceneObject* button = Square<RoundedRectangle>("center").Owner();
    button->Get<RoundedRectangle>()->SetColor({0, 0, 1, 1});
    const auto puff = Template::Parse(
        "Puff ParticleSystem shape=Flake rate=0 burst=3 life=1 velocity=0,0,0 size=200,200 colours=#ff0000", "puff");
    puff->Build(button);
    const auto seen = [](int right) { return Device::Capture().At(Side + right, Side); };
    for (int i = 0; i < 15; ++i) Frame();
    EXPECT_GT(seen(0).r, 200);
    // The particles reach about 10 pixels from the middle and the button 50, so at 33 only the
    // button is left.
    EXPECT_EQ(seen(Side / 3), Blue) << "200 units are 21 pixels here";
    // The group is set on the button alone; the particles are below it and have to follow.
    button->Add<OpacityGroup>()->SetOpacity(0);
    Frame();
    EXPECT_EQ(seen(0), Black) << "they fade with what they come from";
}

TEST_F(PictureOnScreenTest, ASpriteShowsAtOnceAlsoWhenTheAtlasIsFull) {
    const Pixels page{glm::ivec2(Atlas::PageSize - 2), std::vector(size_t{Atlas::PageSize} * Atlas::PageSize, Blue)};
    Atlas::Clear();
    // Fills the atlas with as many whole pages as its limit allows, each under a key of its own,
    // so that no room is left for the sprite that comes after.
    for (uint32_t i = 0; i < Atlas::PixelLimit / (Atlas::PageSize * Atlas::PageSize); ++i)
        EXPECT_TRUE(Atlas::Get(Atlas::KeyOf(1, i, 1), [&](glm::vec2&, Pixels&) -> const Pixels& { return page; }).page);
    const std::vector<uint8_t> png = Pixels{{Side, Side}, std::vector(size_t{Side} * Side, Red)}.EncodePng();
    // The inner function keeps its own copy of the bytes, so the content can still be read when
    // the outer one is gone.
    Resources::SetSource('~', [bytes = std::string(png.begin(), png.end())](const auto&, const auto&) {
        return Resources::Content{"Late.png", [bytes] { return bytes; }};
    });
    Square<Image>("center").SetSprite(Resources::Load<Sprite>("~Late"));
    Frame();
    EXPECT_EQ(Device::Capture().At(Side, Side), Red);
    // Sources are shared, so this one is taken away again.
    Resources::SetSource('~', {});
}

TEST_F(PictureOnScreenTest, SpritesTexturesAndModelsShow) {
    Pixels framed{{300, 300}, {}};  // red around a blue middle
    for (int y = 0; y < 300; ++y)
        for (int x = 0; x < 300; ++x) framed.colours.push_back(x / 100 == 1 && y / 100 == 1 ? Blue : Red);
    const std::vector<uint8_t> png = framed.EncodePng();
    Resources::SetSource('~', [bytes = std::string(png.begin(), png.end())](const auto&, const auto&) {
        return Resources::Content{"Framed.png", [bytes] { return bytes; }};
    });
    // In the plain square the picture is shrunk to 100 pixels, so its red rim takes 33 of them: 25
    // is red and 50 is blue.
    const Sprite* sprite = Resources::Load<Sprite>("~Framed");
    Square<Image>("top-left").SetSprite(sprite);

    // With slices the rim is not stretched along. It has to cover pixel 4 and be over before pixel
    // 25, which would still be red in the plain square.
    auto& sliced = Square<Image>("top-right");
    sliced.SetSprite(sprite);
    for (const Field& field : TypeOf<Image>().fields)
        if (field.name == "m_slices") ReadValue(field.type(), field.In(&sliced), "100,100,100,100");

    // The first row of the pixels is the upper one, so white belongs above black.
    const Texture halves(Pixels{{1, 2}, {White, Black}});
    Square<RawImage>("bottom-left").SetTexture(&halves);

    SceneObject* rock = SceneObject::Create("Rock");
    // Rock and camera meet on layer 5, so nothing else gets into the camera's texture. With the
    // sky off, what is beside the rock stays black.
    rock->SetLayer(5);
    rock->Add<ModelRenderer>()->SetModel(Resources::Load<Model>("Model/Rock"));
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetPosition({0, 0.5f, -6});
    auto* camera = eye->Add<Camera>();
    camera->SetLayers(1 << 5);
    camera->SetTarget(std::make_shared<Texture>(glm::ivec2(Side), Texture::Format::Colour));
    for (const Field& field : TypeOf<Camera>().fields)
        if (field.name == "m_showsSky") ReadValue(field.type(), field.In(camera), "off");
    // The image gets a bare pointer; the camera's shared one keeps the texture alive while it is
    // shown.
    Square<RawImage>("bottom-right").SetTexture(camera->Target().get());

    Frame();
    const Pixels seen = Device::Capture();
    const int quarter = Side / 4, middle = Side / 2;
    EXPECT_EQ(seen.At(quarter, quarter), Red);
    EXPECT_EQ(seen.At(middle, middle), Blue);
    EXPECT_EQ(seen.At(Side + 4, 4), Red);
    EXPECT_EQ(seen.At(Side + quarter, quarter), Blue) << "nine slices keep a thin rim";
    EXPECT_EQ(seen.At(middle, Side + 10), White) << "upright";
    EXPECT_EQ(seen.At(middle, 2 * Side - 10), Black);
    EXPECT_NE(seen.At(Side + middle, Side + middle), Black) << "the rock";
    EXPECT_EQ(seen.At(Side + 3, Side + 3), Black) << "nothing beside it";
}

TEST_F(PictureOnScreenTest, APictureThatCoversItsRectangleKeepsItsShape) {
    // The picture is 1 wide and 9 high. To cover a square in its own shape it shows a ninth of its
    // height, the middle band, which is blue from top to bottom. Stretched instead, the points at
    // 20 and 80 would be white.
    const Texture bands(Pixels{{1, 9}, {White, White, White, Blue, Blue, Blue, White, White, White}});
    auto& film = Square<RawImage>("top-left");
    film.SetTexture(&bands);
    for (const Field& field : TypeOf<RawImage>().fields)
        if (field.name == "m_covers") ReadValue(field.type(), field.In(&film), "on");
    Frame();
    const Pixels seen = Device::Capture();
    EXPECT_EQ(seen.At(Side / 2, Side / 5), Blue);
    EXPECT_EQ(seen.At(Side / 2, Side - Side / 5), Blue);
}

TEST_F(PictureOnScreenTest, AScreenThatGrowsIsFilled) {
    // The window grows after SetUp has made the canvas, and the first frame already has to reach
    // the new corner at 400, 0.
    Device::SetSize({4 * Side, 3 * Side});
    const Texture blue(Pixels{{1, 1}, {Blue}});
    Square<RawImage>("top-right").SetTexture(&blue);
    Frame();
    EXPECT_EQ(Device::Capture().At(4 * Side - 5, 5), Blue);
}

TEST_F(PictureOnScreenTest, WhatAPanelHidesOfTheWorldIsMissedNowhere) {
    SceneObject* eye = SceneObject::Create("Eye");
    eye->Add<Camera>();
    eye->SetPosition({0, 0.5f, -3});
    SceneObject* house = SceneObject::Create("House");
    house->Add<ModelRenderer>()->SetModel(Resources::Load<Model>("Model/HouseRed"));
    auto& panel = Square<RoundedRectangle>("center");
    panel.SetRadius(12 / CanvasKeeper::PixelsPerUnit());
    auto* fading = panel.Owner()->Add<OpacityGroup>();
    // Draws the window either whole or with the hidden part of the world left out, and puts the
    // shared switch back each time, so the calls do not depend on their order.
    const auto draw = [](bool whole) {
        Picture::SetWhole(whole);
        Picture::Draw();
        Picture::SetWhole(false);
        std::vector<glm::u8vec4> window(4 * Side * Side);
        glReadPixels(0, 0, 2 * Side, 2 * Side, GL_RGBA, GL_UNSIGNED_BYTE, window.data());
        return window;
    };
    for (const float opacity : {1.0f, 0.5f}) {
        fading->SetOpacity(opacity);
        // At 0.7 the pixels of the world no longer match those of the window, so the border of
        // what is left out falls between them.
        for (const float scale : {1.0f, 0.7f}) {
            Picture::SetRenderScale(scale);
            for (int i = 0; i < 20; ++i) draw(true);  // until all that stands still has been joined
            EXPECT_EQ(draw(false), draw(true)) << "opacity " << opacity << ", drawn at " << scale;
            // Only a panel that cannot be seen through may hide something. This also makes sure
            // that the comparison above does not pass merely because nothing was left out.
            EXPECT_EQ(CanvasKeeper::Hidden().z > Side / 2, opacity == 1);
        }
    }
    Picture::SetRenderScale(1);
}

TEST_F(PictureOnScreenTest, TheSeaIsAsOnTheFirstDayAfterWeeks) {
    SceneObject* eye = SceneObject::Create("Eye");
    eye->SetPosition({0, 12, 0});
    eye->SetRotation(glm::angleAxis(glm::radians(35.0f), glm::vec3(1, 0, 0)));
    eye->Add<Camera>();
    SceneObject::Create("Sun")->Add<Sun>();
    Template::Parse("Water  Sea flow=0,-40", "test")->Build();
    const auto pictures = [] {
        std::vector<Pixels> taken;
        for (int i = 0; i < 3; ++i) {
            Frame();
            taken.push_back(Device::Capture());
        }
        return taken;
    };
    // The mean distance of the colours per pixel, on the scale of 0 to 255 for each colour.
    const auto difference = [](const Pixels& one, const Pixels& other) {
        double sum = 0;
        for (size_t i = 0; i < one.colours.size(); ++i)
            sum += glm::length(glm::vec3(one.colours[i]) - glm::vec3(other.colours[i]));
        return sum / static_cast<double>(one.colours.size());
    };
    Frame();
    Air::Settle();
    const double begin = Time::Now();
    const std::vector<Pixels> first = pictures();
    // Two weeks later, when all waves are where they were.
    const double later = begin + 2000 * 200 * std::numbers::pi;
    while (Time::Now() < later - Time::FrameLimit) Time::Advance(Time::FrameLimit);
    // The loop stops when no more than one FrameLimit is missing, and this step covers the rest.
    // The way there is 2000 × 200π, about 1256637 seconds or 14.5 days.
    Time::Advance(later - Time::Now());
    const std::vector<Pixels> last = pictures();
    // The sea has to move visibly from one frame to the next, or equal pictures would mean
    // nothing. A step of 0.6 then allows a difference below 0.06 after the two weeks.
    const double step = difference(first[0], first[1]);
    EXPECT_GT(step, 0.5);
    for (size_t i = 0; i < first.size(); ++i) EXPECT_LT(difference(first[i], last[i]), step / 10) << i;
}

TEST_F(PictureOnScreenTest, OnlyWhoIsBlurredFarBehindTheFocusHasFewerTriangles) {
    if (Device::HasGraphicsCard()) GTEST_SKIP() << "it draws everybody finely";
    constexpr int Copies = 50;
    auto* renderer = Paper(2, {0, 0, 10})->Get<MeshRenderer>();
    // Two separate copies are needed: simple keeps its two triangles while fine grows, and it is
    // also the source that is copied from.
    const auto simple = std::make_shared<Mesh>(*renderer->ItsMesh());
    const auto fine = std::make_shared<Mesh>(*simple);
    // Starts at 1, since fine already holds the triangles once. In the end it has 50 × 2 = 100,
    // all in the same place, so the count changes and the look does not.
    for (int i = 1; i < Copies; ++i)
        fine->indices.insert(fine->indices.end(), simple->indices.begin(), simple->indices.end());
    fine->opaqueIndices = fine->indices.size();
    fine->fromAfar = simple;
    renderer->SetMesh(fine);
    auto* camera = SceneObject::Create("Eye")->Add<Camera>();

    using Picture::Quality;
    // The paper is 10 before the eye, and the first number of each focus is the distance that is
    // sharp: with 2 the paper is far behind it, with 7 a little, with 60 it is in front.
    const struct {
        const char* what;
        Camera::Focus focus;
        Quality quality;
        bool isFine;
    } cases[] = {
        {"in focus", {10, 1.6f}, Quality::High, true},       {"far behind it", {2, 1.6f}, Quality::High, false},
        {"a little behind", {7, 1.6f}, Quality::High, true}, {"before it", {60, 1.6f}, Quality::High, true},
        {"nothing is blurred", {2, 0}, Quality::High, true}, {"nor here", {2, 1.6f}, Quality::Middle, true},
    };
    for (const auto& [what, focus, quality, isFine] : cases) {
        camera->SetDepthOfField(focus);
        Picture::SetQuality(quality);
        Frame();
        Picture::Draw();
        // The fine mesh alone brings 100 triangles, the simple one 2, so the count tells which of
        // them was drawn.
        EXPECT_EQ(Picture::LastFrame().triangles >= 2 * Copies, isFine) << what;
    }
}
