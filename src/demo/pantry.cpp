#include "demo/pantry.h"

#include <fmt/core.h>

#include "core/sound_manager.h"
#include "engine/interface/button.h"
#include "engine/interface/image.h"
#include "engine/interface/input_field.h"
#include "engine/interface/label.h"
#include "engine/interface/raw_image.h"
#include "engine/interface/recycling_list.h"
#include "engine/interface/slider.h"
#include "engine/interface/sprite.h"
#include "engine/picture/camera.h"
#include "engine/picture/texture.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"

REGISTER_COMPONENT(Pantry);

namespace {
constexpr int Jars = 10000;
constexpr int JarsOnAShelf = 100;
constexpr uint8_t SpoonsInAJar = 8;
constexpr glm::ivec2 GuestSize{640, 640};

struct Food {
    const char* name;
    const char* picture;
    glm::vec4 tile;
};
constexpr glm::vec4 Cream{0.99f, 0.93f, 0.77f, 1}, Leaf{0.89f, 0.95f, 0.83f, 1}, Sky{0.81f, 0.91f, 0.97f, 1};
constexpr glm::vec4 Peach{0.98f, 0.88f, 0.83f, 1}, Lilac{0.92f, 0.87f, 0.96f, 1};
constexpr Food Foods[] = {
    {"Honeycomb", "Honeycomb", Cream},     {"Star fruit", "StarFruit", Leaf},
    {"Sea salt", "SeaSalt", Sky},          {"Pearl onions", "PearlOnion", Lilac},
    {"Pink shrimp", "Shrimp", Peach},      {"Lemons", "Lemon", Leaf},
    {"Crisp seaweed", "Seaweed", Sky},     {"Salty crackers", "SaltyCracker", Cream},
    {"Sunny plankton", "Plankton", Lilac},
};
}  // namespace

void Pantry::OnCreate() {
    for (int i = 0; i < Jars; ++i) m_spoons.push_back(static_cast<uint8_t>(1 + i * 5 % 7));
    m_open->AddListener([this] { Open(true); });
    for (const Ref<Button>& closer : m_closers) closer->AddListener([this] { Open(false); });
    for (size_t i = 0; i < m_tabs.size(); ++i) m_tabs[i]->AddListener([this, i] { ShowPage(i); });
    m_name->SetOnChanged([this](const std::string& name) {
        m_title->SetText(name.empty() ? "The whale's pantry" : name + "'s pantry");
    });
    m_volume->SetOnChanged([](float volume) { SoundManager::Instance().SetSFXVolume(volume); });
    m_guestEye = CreateFrom("Screens/PantryGuest")->GetInChildren<Camera>();
    m_guestEye->SetTarget(std::make_shared<Texture>(GuestSize, Texture::Format::Colour));
    m_guest->SetTexture(m_guestEye->Target().get());
    m_list->Begin(Jars, [this](int index) { return MakeJar(index); });
    ShowPage(0);
}

void Pantry::Open(bool open) {
    m_panel->SetActive(open);
    m_open->Owner()->SetActive(!open);
    m_guestEye->Owner()->SetActive(m_guest->Owner()->IsActive());
    SoundManager::Instance().PlaySFX(open ? "Sound/Popup" : "Sound/Close");
}

void Pantry::ShowPage(size_t page) {
    for (size_t i = 0; i < m_tabs.size(); ++i) {
        m_tabs[i]->SetInteractable(i != page);
        m_pages[i]->SetActive(i == page);
    }
    m_guestEye->Owner()->SetActive(m_guest->Owner()->IsActive());
}

SceneObject* Pantry::MakeJar(int index) {
    if (index % JarsOnAShelf == 0) {
        SceneObject* shelf = m_list->NewItem("Shelf");
        shelf->Get<Label>()->SetText(fmt::format("Shelf {}", index / JarsOnAShelf + 1));
        return shelf;
    }
    const Food& food = Foods[index % std::size(Foods)];
    const uint8_t spoons = m_spoons[index];
    SceneObject* jar = m_list->NewItem("Jar");
    jar->SetName(fmt::format("Jar{}", index));
    auto* icon = jar->Find("Icon")->Get<Image>();
    icon->SetColor(food.tile);
    icon->SetSprite(Resources::Load<Sprite>(std::string("Sprites/Items/Food/") + food.picture));
    jar->Find("Name")->Get<Label>()->SetText(food.name);
    jar->Find("Info")->Get<Label>()->SetText(fmt::format("Jar {} · {} spoons", index, spoons));
    jar->Find("Gauge")->Get<Image>()->SetFillAmount(static_cast<float>(spoons) / SpoonsInAJar);
    auto* fill = jar->Find("Btn_Fill")->Get<Button>();
    fill->SetInteractable(spoons < SpoonsInAJar);
    fill->ClearListeners();
    fill->AddListener([this, index] {
        ++m_spoons[index];
        m_list->Redraw(index);
        SoundManager::Instance().PlaySFX("Sound/Coin");
    });
    return jar;
}
