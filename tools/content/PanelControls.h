#pragma once
#include <string>
#include <string_view>

namespace engine {
class SceneObject;
}

namespace content {

/// Finds the controls that a script asks of its panel, such as `ui.Button_Buy`, and that the template does not have.
void CheckControls(const std::string& file, std::string_view script, SceneObject& panel);

/// The controls that a script hears, of any panel that calls it.
std::string PressedBy(std::string_view script);

/// Finds the panel's own buttons that neither a script nor a field of its class listens to: they are deaf.
void CheckButtons(const std::string& file, std::string_view text, std::string_view script, SceneObject& panel);

/// Finds the labels that lie beside the frame of their panel, not in it.
void CheckPlaces(const std::string& file, std::string_view text, SceneObject& panel);

}  // namespace content
