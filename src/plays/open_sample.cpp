/*
 * Brings up a single screen or effect of the game on demand, filled with sample content.
 * OpenSample() first has PrepareGame() load the tables and sign in a player, because what follows
 * reads both. It then looks for the name in Shows, whose functions change the scene or the
 * player's records themselves. Another name is taken as a screen: its sample argument is made,
 * Fill() puts the text in according to its type, and it goes to the notification queue or to
 * UIManager. False says that the name or its text led to nothing.
 */
#include "plays/open_sample.h"

#include "actors/character_model.h"
#include "actors/character_photosynthesis_updater.h"
#include "aquarium/waterstone_model.h"
#include "common/account/new_account.h"
#include "common/game_util.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/event_rows.h"
#include "common/tables/facility_rows.h"
#include "common/tables/general_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "core/camera_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "economy/buff_manager.h"
#include "engine/scene.h"
#include "net/server_sync_time.h"
#include "player/buff_container.h"
#include "player/character_data.h"
#include "player/facilities_container.h"
#include "player/game_event.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/whale_deco.h"
#include "scenes/main_controller.h"
#include "shop/in_app_purchase_manager.h"
#include "shop/ui_not_enough_item_popup.h"
#include "shop/ui_shop_purchase_complete_popup.h"
#include "tutorial/ui_tutorial_dialogue.h"
#include "tutorial/ui_tutorial_guide_popup.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_highlight.h"
#include "ui/ui_manager.h"
#include "ui/ui_text_editor_popup.h"
#include "whale/emotion_ui.h"
#include "whale/whale_skin.h"

namespace {
// Signs in a player who has just finished the tutorial when nobody is there. All live events run for them.
void PrepareGame() {
    // Both steps are skipped once the tables are loaded, so a play that opens several samples goes
    // through them once.
    if (TableDataManager::Instance().Status() != TableDataManager::eStatus::Loaded) {
        Localization::Init();
        TableDataManager::Instance().Load();
    }
    // Stands before the return below, so that the clock is asked on each call, also when a player
    // is signed in already.
    const DateTime now = Now();  // messages wait for this clock
    if (UserData::IsInit()) return;
    UserData::Init(NewAccountAfterTutorial("sample", now));
    // The entries are dated nine days ahead, so the events don't run out while samples are being
    // looked at.
    for (const DSGameevent& event : TableDataManager::TableOf<DSGameevent>())
        GameEvent::Data.push_back({std::to_string(event.Key()), event.Key(), now.AddDays(9)});
}

// What asks for a name; it is too dear, or closes the dialog.
void AskForName(UITextEditorPopup::UIArgument& question, const std::string& name) {
    if (!name.empty()) question.m_defaultText = name;
    // Replaces what happens when a name is confirmed. Item and count are copied, as the closure
    // may be called after this reference to the question has gone. The typed name is ignored: with
    // too few items the other popup opens and this dialog isn't hidden, with enough it closes with
    // a toast.
    question.m_modify = [item = question.m_modifyRequiredItemID, count = question.m_modifyRequiredValue](const auto&) {
        if (!UserData::UserInventory->Have(item, count)) return UINotEnoughItemPopup::Open(item);
        UIManager::Instance().Hide<UITextEditorPopup>();
        GameNotificationManager::Toast(Text(Words::NiceName));
    };
}

// Tries one type after the other, since a maker hands out its argument under the common base. An
// argument of none of these types stays as it was made, and the text then has no effect.
void Fill(UIBase::AnyArgument& argument, const std::string& text) {
    if (auto* message = dynamic_cast<UIGameNotificationBase::UIArgument*>(&argument))
        message->m_toastMsg = text.empty() ? "The otter has left you a present." : text;
    if (auto* highlight = dynamic_cast<UIHighlight::UIArgument*>(&argument)) {
        // Looked up right now, so the object has to be in the scene before the sample is opened.
        highlight->m_target = Scenes::Find(text);
        highlight->m_useTargetRectSize = true;
    }
    // Without a text, the m_guideGroup from the maker stays.
    if (auto* pages = dynamic_cast<UITutorialGuidePopup::UIArgument*>(&argument); pages && !text.empty())
        pages->m_guideGroup = text;
    // The text names a value of the enum; the present value goes along and tells EnumOf() which
    // enum is meant.
    if (auto* words = dynamic_cast<UITutorialDialogue::UIArgument*>(&argument))
        words->m_type = GameUtil::EnumOf(text, words->m_type);
    if (auto* lacking = dynamic_cast<UINotEnoughItemPopup::UIArgument*>(&argument))
        lacking->m_notEnoughType = GameUtil::EnumOf(text, lacking->m_notEnoughType);
    if (auto* question = dynamic_cast<UITextEditorPopup::UIArgument*>(&argument)) AskForName(*question, text);
    if (auto* question = dynamic_cast<MessageContent*>(&argument)) {
        question->type = MessageContent::PopupType::YesOrNo;
        question->m_titleText = "Wake the keeper?";
        question->m_messageText = text.empty() ? "The Garden wants somebody who remembers to water it." : text;
        question->m_positiveBtnText = "Yes";
        question->m_negativeBtnText = "Later";
    }
}

// A bonus, by the name of its picture.
bool ShowBuff(const std::string& name) {
    for (const DSBuff& buff : TableDataManager::TableOf<DSBuff>()) {
        // The slash makes the whole last part of the path count: Rain finds a path ending in
        // /Rain, but not one ending in /BigRain. The first match wins.
        if (!buff.Icon.ends_with('/' + name)) continue;
        UserData::UserBuff->Add(buff.Key());
        // Comes after the Add(), for the manager to take the new record into account.
        BuffManager::Instance().Refresh();
        return true;
    }
    return false;
}

// An hour of the day, by the name of its template.
bool ShowMood(const std::string& name) {
    MainController* island = MainController::Instance();
    for (const DSMood& mood : TableDataManager::TableOf<DSMood>()) {
        // Without an island each row is passed over, and the answer is false.
        if (!island || !mood.AOS.ends_with('/' + name)) continue;
        island->SetMood(mood.Key());
        return true;
    }
    return false;
}

// The whale and its sea wear the colour of that id; 0 is their own.
bool ShowColour(const std::string& id) {
    // atoi makes 0 of a text that isn't a number. The id has to be stored before the loops, as
    // SetWorn() is handed none. The answer is true even where nothing is there to wear it.
    UserData::UserWhaleDeco->m_skinID = std::atoi(id.c_str());
    for (WhaleSkin* skin : Scenes::FindAll<WhaleSkin>()) skin->SetWorn();
    for (WhaleSkinEnvironment* sea : Scenes::FindAll<WhaleSkinEnvironment>()) sea->SetWorn();
    return true;
}

// What the whale feels, by the name of its picture.
bool ShowFeeling(const std::string& name) {
    // The answer tells whether there was a whale, not whether the picture was found.
    auto* whale = Scenes::FindFirst<EmotionUI>();
    if (whale) whale->ShowEmotion("Sprites/Emotions/" + name);
    return whale != nullptr;
}

// Builds a facility of that type, or raises it to its next grade.
bool ShowFacility(const std::string& type) {
    MainController* island = MainController::Instance();
    for (const DSFacilities& row : TableDataManager::TableOf<DSFacilities>()) {
        if (!island || row.Type != type) continue;
        FacilitiesData* built = UserData::UserFacilities->Get(row.Key());
        // The first row of that type which isn't built yet is built, and that ends the search. A
        // built one without a next grade passes on to a further row of the same type, if there is
        // one.
        if (!built) {
            UserData::UserFacilities->Add(row.Key(), 1, 1, 1, Now());
            island->RebuildFacilities();
            return true;
        }
        for (const DSFacilities_Setting& next : RowsOf<DSFacilities_Setting>(type))
            if (next.Grade == built->Grade + 1) {
                // The level is raised to what the next grade demands, and never lowered. At grade
                // 2 and level 8, with a demand of 10, the facility gets level 10 and then grade 3;
                // from level 12 it would stay at 12.
                built->LevelUp(std::max(built->Level, next.ConditionLevel));
                return built->GradeUp(next.Grade);
            }
    }
    return false;
}

// The whale grows to that level, and the island with it.
bool GrowTo(const std::string& level) {
    MainController* island = MainController::Instance();
    const int32_t next = std::atoi(level.c_str());
    // A level without a row is refused before anything has changed.
    const auto* row = RowOf<DSWhale_Level>(next);
    if (!island || !row) return false;
    // Compares the model of the present level with that of the new one, so it must come before
    // Level is overwritten. Between levels that share a model, the mark stays as it was.
    if (TableDataManager::GetData<DSWhale_Level>(UserData::Level)->Model != row->Model)
        UserData::UserWhaleDeco->m_visualChanged = true;
    UserData::Level = next;
    // Is handed no level, so UserData::Level must be set by now.
    island->OnLandMarkExpansion();
    return true;
}

// Takes the camera to the best view of a facility, or to a point of the scene.
bool LookAt(const std::string& name) {
    SceneObject* place = Scenes::Find(name);
    if (!place) return false;
    // The child is sought by exactly this spelling. A place without one serves as the view itself.
    SceneObject* view = place->FindChild("PerfactView");
    CameraManager::Instance().Init(view ? view : place, GameCamera3D::Mode::Local);
    return true;
}

// A resident of that name needs light at once, and the camera looks down on them.
bool Tire(const std::string& name) {
    // As far back as it is up, so the camera looks down at 45 degrees: for a resident at (5, 0, 3)
    // the view stands at (5, 14, 17).
    constexpr glm::vec3 Above{0, 14, 14};
    for (const CharacterModel* resident : Scenes::FindAll<CharacterModel>()) {
        if (resident->m_data->m_nickName != name) continue;
        resident->m_data->m_photosynthesis = 0;
        // The updater is told as well, instead of being left to notice the changed record in its
        // own time.
        resident->m_photosynthesisUpdater->UpdateAntenaStatus(0);
        const glm::vec3 place = resident->Owner()->Position();
        // Stays in the scene after this function, since the camera has been given it as its view.
        SceneObject* view = SceneObject::Create("View");
        view->SetPosition(place + Above);
        view->LookAt(place);
        CameraManager::Instance().Init(view, GameCamera3D::Mode::Local);
        return true;
    }
    return false;
}

// Sells a product for money, by its id, as a slot of the shop does.
bool Sell(const std::string& product) {
    const int32_t productID = std::atoi(product.c_str());
    if (!TableDataManager::HasData<DSProducts>(productID)) return false;
    UIManager& screens = UIManager::Instance();
    // Three steps, each in the callback of the one before: the shop gets ready, the purchase is
    // made, the popup shows what was given. True therefore says that the sale has begun, not that
    // it succeeded. The id is copied, as the callbacks may run after this function has returned.
    screens.StartRoutine(screens.InitIAP([productID] {
        InAppPurchaseManager::Instance().OnPurchase(productID, [productID](const auto&, const auto& given) {
            UIManager::Instance().ShowUI<UIShopPurchaseCompletePopup>({.m_prodcutID = productID, .m_given = given});
        });
    }));
    return true;
}

// The show of the water stone, and what it announces.
bool OpenAquarium(const std::string& /*text*/) {
    MainController* island = MainController::Instance();
    // Without an island the stone is null too, so one test covers both cases.
    auto* stone = island ? island->Owner()->GetInChildren<WaterstoneModel>(true) : nullptr;
    if (stone) stone->SetActive([] { UIManager::Instance().ShowUI("UIAquariumUnLcokedPopup"); });
    return stone != nullptr;
}

// What isn't a screen.
constexpr std::pair<std::string_view, bool (*)(const std::string& text)> Shows[]{
    {"Mood", ShowMood},           {"Colour", ShowColour}, {"Feeling", ShowFeeling}, {"Buff", ShowBuff},
    {"Facility", ShowFacility},   {"Level", GrowTo},      {"View", LookAt},         {"Sale", Sell},
    {"Waterstone", OpenAquarium}, {"Tired", Tire}};
}  // namespace

bool OpenSample(const std::string& screen, const std::string& text) {
    PrepareGame();
    // These names come first: a screen called like one of them wouldn't be reached.
    for (const auto& [name, show] : Shows)
        if (screen == name) return show(text);
    const ScreenSamples::Maker make = ScreenSamples::Find(screen);
    // A screen without a maker is still opened, with a null argument.
    const UIBase::ArgumentPtr argument = make ? make() : nullptr;
    if (argument) Fill(*argument, text);
    // Is added to the queue instead of being opened by name, so true doesn't mean that it is
    // visible already.
    if (const auto message = std::dynamic_pointer_cast<NotificationArgument>(argument)) {
        GameNotificationManager::Instance().AddLast(message);
        return true;
    }
    return UIManager::Instance().ShowUI(screen, argument) != nullptr;
}
