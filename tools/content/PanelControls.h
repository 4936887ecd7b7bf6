#pragma once
#include <string>
#include <string_view>

namespace engine {
class SceneObject;
}

namespace content {

/// Finds the controls that a script asks of its panel, such as `ui.Button_Buy`, and that the template does not have.
void CheckControls(const std::string& file, std::string_view script, SceneObject& panel);

}  // namespace content
