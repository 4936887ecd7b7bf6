// Of the conditions that hold, only the first is tried.
reaction SuccessWithPayMoney 50
reaction SuccessWithPayCoin 40
reaction SuccessLastMove 70
reaction GetManyCoins 50
reaction HasAmountMoves 60
reaction ContinousSuccess 35
reaction Success 20
reaction Almost 60
reaction OutofLife 80
reaction ContinousFail 50
reaction Fail 25
