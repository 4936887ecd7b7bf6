#pragma once
#include "engine/files/text/Text.h"
#include "engine/script/ScriptTable.h"
#include "framework/MarlowEventManager.h"
#include "ui/TranslateManager.h"
#include "ui/widgets/UIWidgetHelper.h"

namespace engine {
class Button;
}

/// Base class of panels that are written in C++, and of their parts. Its functions match those of the Lua panels (see
/// Core/Panel.lua).
class PanelPart : public Component {
 public:
  /// Refers to an object. It can be made from the object itself or from any of its components.
  class ObjectOrComponent {
   public:
    ObjectOrComponent(Ref<SceneObject> object) : _object(object) {}
    template <class T>
      requires std::is_base_of_v<Component, T>
    ObjectOrComponent(Ref<T> control) : _object(control ? control->Object() : nullptr) {}
    const Ref<SceneObject>& Object() const { return _object; }

   private:
    Ref<SceneObject> _object;
  };

  /// Sets the text of a label without translating it. `on` can also be a button or a picture that has a label below it.
  static void Show(ObjectOrComponent on, std::string text);
  template <class Number>
    requires std::is_integral_v<Number>
  static void Show(ObjectOrComponent on, Number number) {
    Show(on, UIWidgetHelper::GroupDigits(ToText(number)));
  }
  /// Sets a label's text to the translation of a text id. The values replace "{0}", "{1}" and so on.
  template <class... Values>
  static void ShowText(ObjectOrComponent on, const std::string& textId, const Values&... values) {
    Show(on, Format(TranslateManager::Instance()->Translate(textId), values...));
  }
  /// Sets the sprite of an image. `sprite` is "atlas:name", or only "name" for a picture from the atlas of the panels.
  static void Paint(ObjectOrComponent on, std::string_view sprite);

 protected:
  /// Calls `f` when the button is clicked, except while the UI is locked or the panel is closing. `button` may be null,
  /// because some prefabs don't have it.
  void Click(Ref<Button> button, Callback<void()> f);
  /// Calls a member function when a C++ event is raised, until this object is destroyed.
  template <class Part, class Event>
  void Listen(void (Part::*operation)(const Event&)) {
    MarlowFramework::MarlowEventManager::Listen(static_cast<Part*>(this), operation);
  }
  /// Calls `f` when a Lua event such as "OnSecond" is raised, until this object is destroyed.
  void Listen(const std::string& event, Callback<void()> f);
  void Listen(const std::string& event, Callback<void(ScriptTable)> f);
  /// Calls `f` after a delay, unless this object is destroyed before. The end of a level doesn't cancel this, unlike
  /// tweens and frame timers.
  void After(float seconds, Callback<void()> f);
};
