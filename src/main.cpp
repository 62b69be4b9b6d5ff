#include "actors/character_model.h"
#include "actors/child_model.h"
#include "core/application_mode.h"
#include "core/layers.h"
#include "core/scene_controller.h"
#include "data/signed_in.h"
#include "engine/files.h"
#include "engine/net/http_client.h"
#include "engine/play/application.h"
#include "engine/scene.h"
#include "net/local_server.h"
#include "net/local_store.h"
#include "net/played_server.h"
#include "net/service_settings.h"
#include "player/character_data.h"
#include "player/child_container.h"
#include "plays/anew.h"
#include "plays/books.h"
#include "plays/diary.h"
#include "plays/looks.h"
#include "plays/moments.h"
#include "plays/open_sample.h"
#include "plays/wishes.h"
#include "scenes/main_controller.h"
#include "scenes/tutorial_controller.h"
#include "shop/island_films.h"
#include "ui/button_scale.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

namespace {
// Without an address the game brings a server of its own, which starts while the window opens and ends with the game.
void UseServer(const std::string& address, bool hasTutorial) {
    ServiceSettings::ContentAddress = address;
    if (!address.empty()) return;
    const auto server = std::make_shared<LocalServer>(
        LocalServer::Options{.home = Files::Home() / LocalServer::Folder, .skipsTutorial = !hasTutorial});
    ServiceSettings::ContentAddress = server->Address();
    ServiceSettings::EndServer = [server] { server->Kill(); };
    HttpClient::SetBeforeSending([server] { server->Start(); });
}

// A guide may have taken the player by the hand already, or a message waits to be read; and the last calendar's present
// may still be open when all else is ready. What was tapped last may lead back to the title. For somebody new there is
// only a corner of the island at first.
bool IsOnIsland() {
    if (!Scenes::FindAll<TutorialController>().empty()) return true;
    if (ButtonScale::IsAnswering() || SceneController::IsLoading()) return false;
    const MainController* island = MainController::Instance();
    const bool isTold = !SceneController::AppFirst && GameNotificationManager::Instance().IsShow();
    return island && (island->IsLoadCompleted() || UserData::PlayingGuide || isTold) &&
           !UIManager::Instance().IsShowUI("UIShopPurchaseCompletePopup");
}

// Objects of residents bear the keys of their records.
std::string NameOfResident(const SceneObject& object) {
    if (object.Layer() != Layers::Inhabitants && object.Layer() != Layers::Unseen) return "";  // plays ask often
    const auto* resident = object.Get<CharacterModel>();
    if (resident && resident->m_data) return resident->m_data->m_nickName;
    const auto* child = object.Get<ChildModel>();
    return child && child->m_data ? child->m_data->m_nickName : "";
}
}  // namespace

int main(int count, char** arguments) {
    return Application{
        .title = ApplicationMode::ProductName,
        .icon = "Sprites/AppIcon.png",
        .firstScene = "Splash",
        .open = &OpenSample,
        .entrance = {.controls = {"UICameraQuest/Btn_Reward", "Btn_Close1", "Btn_Close2", "UITextEditorPopup/Btn_Close",
                                  "UITextEditorPopup/PositiveBtn", "NegativeBtn", "PositiveBtn", "Btn_Close", "Btn_Ok",
                                  "Btn_Confirm", "UIAttendance/Btn_Attendance", "UIAttendanceFirstUser/Btn_Attendance",
                                  "Skip", "UITextEditorPopup/Name", "UIShopRandomboxRewardGet/Btn_Next", "Btn_Back",
                                  "UIScreenShot/Btn_Done"},
                     .isIn = &IsOnIsland,
                     .stays = "UISystemMessagePopup/NegativeBtn"},
        .services = {{"store", &LocalStore::Do},
                     {"film", &IslandFilms::Do},
                     {"books", &CompareBooks},
                     {"diary", &WriteDiary},
                     {"looks", &LookAtEverybody},
                     {"anew", &CompareAnew},
                     {"moments", &WatchMoments}},
        .life = {.wishes = &WishesOfPlayer,
                 .gained = &GainsOfPlayer,
                 .request = &RequestToPlayer,
                 .isFree = &IsPlayerFree,
                 .complaint = &ComplaintOfPlayer,
                 .page = &PageBeforePlayer,
                 .looksAgain = &CompareAtRest},
        .nameForPlay = &NameOfResident,
        .makeServer = [](const std::filesystem::path& home,
                         uint64_t seed) { return std::make_unique<PlayedServer>(home, seed); },
        .useServer = &UseServer,
    }
        .Run(count, arguments);
}
