/*
 * Looks up pop timings and blast forces by name, using the first entry for an unknown name and
 * fixed values for an empty list.
 */
#include "puzzle/model/pops/EliminateConfiguration.h"

namespace {

template <class Property>
const Property& FindNamedOrFirst(const std::vector<Property>& list, const std::string& name,
                                 const Property& withoutAny) {
  // Has to come before list.front(), which is undefined for an empty list. The result may refer to
  // `withoutAny`, so the caller must keep that object alive while it uses the result.
  if (list.empty()) return withoutAny;
  auto found = std::ranges::find(list, name, &Property::name);
  return found == list.end() ? list.front() : *found;
}

}  // namespace

void EliminateConfiguration::GetEliminateProperty(const std::string& name, float& stepDelay, float& delayBeforePop,
                                                  float& delayBeforeUnlock) const {
  // All delays are 0 here, so an empty list means no waiting.
  const EliminateProperty atOnce;
  const EliminateProperty& property = FindNamedOrFirst(eliProperty, name, atOnce);
  stepDelay = property.delayByBlock;
  delayBeforePop = property.delayBeforeEli;
  delayBeforeUnlock = property.unlockDelay;
}

void EliminateConfiguration::GetBlastProperty(const std::string& name, float& externalForceDis,
                                              float& externalForceReduceRate) const {
  const BlastProperty usual{"", 50, 1};
  const BlastProperty& property = FindNamedOrFirst(blastProperty, name, usual);
  externalForceDis = property.forceDistance;
  externalForceReduceRate = property.forceReduceRate;
}
