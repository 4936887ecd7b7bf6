#pragma once
#include <string>
#include <string_view>

namespace engine {
class SceneObject;
}

namespace content {

/// Finds controls that a script uses, such as `ui.Button_Buy`, but that its panel's template doesn't have.
void CheckControls(const std::string& file, std::string_view script, SceneObject& panel);

/// Returns the controls that a script listens to. They may belong to any panel whose script calls the given script.
std::string ButtonsUsedBy(std::string_view script);

/// Finds the panel's own buttons that do nothing, because no script and no field of its class uses them.
void CheckButtons(const std::string& file, std::string_view text, std::string_view script, SceneObject& panel);

/// Finds labels that lie outside their panel's frame.
void CheckLabelPositions(const std::string& file, std::string_view text, SceneObject& panel);

}  // namespace content
