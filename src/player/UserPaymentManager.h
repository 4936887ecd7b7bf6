#pragma once
#include "framework/SimpleSingleton.h"

/// What the player has paid.
class UserPaymentManager : public SimpleSingleton<UserPaymentManager> {
 public:
  double GetPayMoneyOfComsumption(int64_t) const { return 0; }  // TODO: the payment history
};
