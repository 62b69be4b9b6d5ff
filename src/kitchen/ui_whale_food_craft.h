#pragma once

#include <array>

#include "ui/ui_base.h"

class RecyclingGrid;
struct DSWhale_Recipe;

// The kitchen: all recipes, and one of them as it is cooked.
class UIWhaleFoodCraft : public UIBase {
public:
    struct UIArgument : Argument {
        bool m_disableHeader = false;
        std::function<void()> m_callback;  // when it is closed
    };

    // Looks into the kitchen of the restaurant, if there is one.
    static void Open();

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    bool AndroidFunc_GoBack() override;

    void StartFoodCraftGuide();

    FIELDS_AFTER(UIBase, m_loopGridView, m_selector, m_selected)

private:
    static constexpr size_t Places = 3;  // for ingredients

    SceneObject* OnGetItemByIndex(int index);
    void OnSelectRecipe(const DSWhale_Recipe& recipe);
    void OnCancelSelectedRecipe();
    void SetCraftCount(int32_t count);
    void ShowIngredients();
    void ShowIngredient(size_t place, int32_t itemID, int32_t count);

    void OnCraft();
    Routine Cook();
    void ShowCooking(bool on);
    void OnCooked(int32_t craftCount);
    // Whoever has cooked can feed the whale, and reads the page about it, whatever becomes of the guide.
    static void ExplainFirstDish();
    void OnClose();
    void Leave();

    Ref<RecyclingGrid> m_loopGridView;
    Ref<SceneObject> m_selector;  // shown while no recipe is chosen
    Ref<SceneObject> m_selected;  // shown while one is
    std::vector<const DSWhale_Recipe*> m_foodRecipes;
    const DSWhale_Recipe* m_selectedRecipe = nullptr;
    int32_t m_craftCount = 0, m_maxRecipedCount = 0;
    std::array<int32_t, Places> m_ingredients{};  // the items shown there; 0 for none
    RoutineHandle m_cooking;
    std::function<void()> m_callback;
};
