#include "engine/play/application.h"
#include "engine/scene.h"

int main(int count, char** arguments) {
    return Application{.title = "Brinefold", .start = [] { Scenes::Load("Cove"); }}.Run(count, arguments);
}
