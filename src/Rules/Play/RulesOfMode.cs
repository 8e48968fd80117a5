using Harbinet.Zivazo.Core.DataModel;

namespace Harbinet.Zivazo.Core.Rules;

public static class ExecutorUtils
{
    public static IActionExecutor GetExecutor(GameMode mode, IScoreCalculator sCalculator) =>
        mode == GameMode.Coinche ? new ActionExecutorCoinche(sCalculator) : new ActionExecutorZivazo(sCalculator);
}

public static class ValidatorUtils
{
    public static IActionValidator GetValidator(GameMode mode, IScoreCalculator sCalculator) =>
        mode == GameMode.Coinche ? new ActionValidatorCoinche(sCalculator) : new ActionValidatorZivazo(sCalculator);
}
