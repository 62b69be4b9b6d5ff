/*
 * Fills a screen with tabs, a name field, a volume slider, a model and a long list whose rows are
 * made on demand. The spoon counts live here, one for each index, and not in the rows; a tap on a
 * jar raises its count and has that row drawn again.
 */
#include "demo/pantry.h"

#include "common/tables/table_data_manager.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "demo/pantry_jar.h"
#include "engine/interface/input_field.h"
#include "engine/interface/recycling_list.h"
#include "engine/interface/slider.h"
#include "ui/model_stage.h"

REGISTER_COMPONENT(Pantry);

namespace {
constexpr int Jars = 10000;
constexpr int JarsOnAShelf = 100;
constexpr int32_t FirstFood = 301, Foods = 11;  // of the items
constexpr const char* Tabs[] = {"Tab_Food", "Tab_Guests", "Tab_Looks"};
}  // namespace

void Pantry::OnCreate() {
    UIComponent::OnCreate();
    Localization::Init();  // the scene may be shown without a launch
    TableDataManager::Instance().Load();
    // Runs through 1 to 7, as for i = 3: 15 % 7 + 1 = 2. That is below PantryJar::MaxSpoons, so no
    // jar starts full.
    for (int i = 0; i < Jars; ++i) m_spoons.push_back(static_cast<uint8_t>(1 + i * 5 % 7));
    SetClickListener("Btn_Pantry", [this] { Open(true); });
    for (const char* closer : {"Btn_Close", "Btn_Later", "Btn_Ok"}) SetClickListener(closer, [this] { Open(false); });
    for (size_t i = 0; i < std::size(Tabs); ++i) SetClickListener(Tabs[i], [this, i] { ShowPage(i); });
    m_name->SetOnChanged([this](const std::string& name) {
        SetText("TitleText", name.empty() ? "The whale's pantry" : name + "'s pantry");
    });
    m_volume->SetOnChanged([](float volume) { SoundManager::Instance().SetSFXVolume(volume); });
    m_guest->Show("Screens/PantryGuest");
    // MakeRow reads the tables and m_spoons, so both have to be filled before this.
    m_list->Begin(Jars, [this](int index) { return MakeRow(index); });
    ShowPage(0);
}

void Pantry::Open(bool open) {
    m_sheet->SetActive(open);
    GetButton("Btn_Pantry")->Owner()->SetActive(!open);
}

void Pantry::ShowPage(size_t page) {
    for (size_t i = 0; i < std::size(Tabs); ++i) {
        // The tab of the open page can't be pressed again. m_pages needs an entry for each of
        // Tabs, in the same order.
        GetButton(Tabs[i])->SetInteractable(i != page);
        m_pages[i]->SetActive(i == page);
    }
}

SceneObject* Pantry::MakeRow(int index) {
    // Every hundredth index is a heading in place of a jar: index 200 reads 201 – 300.
    if (index % JarsOnAShelf == 0) {
        auto* shelf = m_list->NewItem<Label>("Shelf");
        shelf->SetText(fmt::format("{} – {}", index + 1, index + JarsOnAShelf - 1));
        return shelf->Owner();
    }
    auto* jar = m_list->NewItem<PantryJar>("Jar");
    jar->Owner()->SetName(fmt::format("Jar{}", index));
    jar->Set(FirstFood + index % Foods, m_spoons[index], [this, index] {
        ++m_spoons[index];
        m_list->Redraw(index);
        SoundManager::Instance().PlaySFX("Sound/Coin");
    });
    return jar->Owner();
}
