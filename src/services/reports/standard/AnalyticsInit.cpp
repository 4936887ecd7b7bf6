#include "services/reports/standard/AnalyticsInit.h"

#include "services/reports/AnalyticsUtility.h"

void AnalyticsInit::OnWake() {
  if (!Object()) return;  // the object was a duplicate, and another component has destroyed it
  if (inst) return Object()->Destroy();
  inst = this;
  Object()->KeepAcrossScenes();
  StartRoutine(ReportAppOpen());
}

Routine AnalyticsInit::ReportAppOpen() {
  co_await Seconds(0.1f);
  Tessel::Analytics::AnalyticsUtility::AppOpen();
}
