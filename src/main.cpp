#include "engine/play/application.h"

int main(int count, char** arguments) {
    return Application{.title = "Brinefold", .firstScene = "Splash"}.Run(count, arguments);
}
