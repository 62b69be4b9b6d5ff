#pragma once

#include "bubbles/world_widget.h"
#include "common/wire/server_parameter.h"

// The same for several items at once: a list that rises.
class GainValuesUI : public WorldWidget {
public:
    static GainValuesUI* Get(SceneObject* root);
    void Active(SceneObject* target);
    void Init(const std::vector<ServerParameter::Item>& given);

    void OnCreate() override;

    FIELDS_AFTER(WorldWidget, m_gainValue)

private:
    SceneObject* Row(size_t index);

    Ref<SceneObject> m_gainValue;                  // what its rows are copies of
    std::vector<Ref<SceneObject>> m_cachedPoints;  // the rows made so far
    Ref<Rect> m_valueTf;
};
