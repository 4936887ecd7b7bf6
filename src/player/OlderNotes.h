#pragma once

/// What the version before this one has noted otherwise. Each note is read once, and then deleted.
struct OlderNotes {
  static void Migrate();
};
