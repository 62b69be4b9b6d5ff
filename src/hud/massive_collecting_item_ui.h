#pragma once

#include <optional>

#include "engine/interface/opacity_group.h"
#include "ui/ui_base.h"

namespace ServerParameter {
struct Item;
}

// Flies what was collected to where it is counted: a handful of icons bursts out, gathers and lands, and the counters
// of the header stand still until then.
//
//     MassiveCollectingItemUI::Action({gold, heart}, bubble->Owner()->Position(), 10);
//
// Places are pixels of the picture, as things on canvases have them; (0, 0, 0) is the middle. A thing of the world
// counts where it is seen. Each call has a screen of its own, which lives as long as its icons fly.
class MassiveCollectingItemUI : public UIBase {
public:
    enum class TargetType { ShellFish, Heart, Gold, Water, Stone, UI };

    // One flight.
    struct Parameter {
        int32_t m_itemID = 0;  // whose icon flies,
        std::string m_icon;    // unless there is a path
        TargetType m_type = TargetType::UI;
        Ref<SceneObject> m_target;  // of UI
        int m_count = 0;            // of its icons
    };
    struct UIArgument : Argument {
        std::function<void()> m_callback;  // when all have landed and the screen goes
        std::vector<Parameter> m_parameters;
        glm::vec3 m_position{0};
    };

    // To the counters. Items that have none don't fly, and with none at all the callback comes at once.
    static void Action(int32_t item, const glm::vec3& position, int count);
    static void Action(const std::vector<int32_t>& items, const glm::vec3& position, int count,
                       std::function<void()> callback = {});
    // What the server gave, or what is in a package, with ten icons of each.
    static void FlyItems(const std::vector<ServerParameter::Item>& items, const glm::vec3& position,
                         std::function<void()> callback = {});
    static void FlyPackage(int32_t packageID, const glm::vec3& position, std::function<void()> callback = {});
    // From one thing to another.
    static void Action(std::string_view icon, SceneObject* start, SceneObject* end, int count,
                       std::function<void()> callback = {});
    static void Action(const std::vector<int32_t>& items, SceneObject* start, SceneObject* end, int count,
                       std::function<void()> callback = {});

    void OnShow() override;
    void Hide() override;
    static UIArgument Sample();
    FIELDS_AFTER(UIBase, m_counters, m_canvas, m_item)

private:
    // The counters stand still while there is one.
    class Pause {
    public:
        Pause();
        ~Pause();
        Pause(const Pause&) = delete;
        Pause& operator=(const Pause&) = delete;
    };
    static void Open(std::vector<Parameter> flights, const glm::vec3& position, std::function<void()> callback);
    Routine Collect();
    Routine Fly(Parameter flight, glm::vec3 position);
    SceneObject* MakeIcon(const Parameter& flight, const glm::vec3& position);

    Ref<SceneObject> m_counters;  // stand where the header's do
    Ref<OpacityGroup> m_canvas;   // the icons fly here,
    Ref<SceneObject> m_item;      // copies of this one
    int m_callbackCount = 0;      // flights that aren't over
    std::optional<Pause> m_pause;
};
