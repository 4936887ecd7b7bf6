#pragma once
#include "engine/files/text/Text.h"
#include "engine/script/ScriptTable.h"
#include "framework/MarlowEventManager.h"
#include "ui/TranslateManager.h"
#include "ui/widgets/UIWidgetHelper.h"

namespace engine {
class Button;
}

/// Base of compiled panels and of the things in them, with the words that scripted panels have from Core/Panel.lua.
class PanelPart : public Component {
 public:
  /// An object, or any component on it.
  class Spot {
   public:
    Spot(Ref<SceneObject> object) : _object(object) {}
    template <class T>
      requires std::is_base_of_v<Component, T>
    Spot(Ref<T> control) : _object(control ? control->Object() : nullptr) {}
    const Ref<SceneObject>& Object() const { return _object; }

   private:
    Ref<SceneObject> _object;
  };

  /// A number, or words that need no translation, on a label or on the label that lies on a button or picture.
  static void Show(Spot on, std::string text);
  template <class Number>
    requires std::is_integral_v<Number>
  static void Show(Spot on, Number number) {
    Show(on, UIWidgetHelper::Grouped(ToText(number)));
  }
  /// The words of an id, with "{0}" and so on filled.
  template <class... Values>
  static void Say(Spot on, const std::string& textId, const Values&... values) {
    Show(on, Format(TranslateManager::Instance()->Translate(textId), values...));
  }
  /// A sprite as "atlas:name"; a bare name is one of the panels' own pictures.
  static void Paint(Spot on, std::string_view sprite);

 protected:
  /// Nothing happens while the UI is locked or the panel is closing. A template may leave the button out.
  void Click(Ref<Button> button, Callback<void()> f);
  /// What follows ends with this object.
  template <class Part, class Event>
  void Listen(void (Part::*operation)(const Event&)) {
    MarlowFramework::MarlowEventManager::Listen(static_cast<Part*>(this), operation);
  }
  /// An event of the scripts, such as "OnSecond".
  void Listen(const std::string& event, Callback<void()> f);
  void Listen(const std::string& event, Callback<void(ScriptTable)> f);
  /// Outlasts the end of a level, which wipes tweens and frame timers.
  void After(float seconds, Callback<void()> f);
};
