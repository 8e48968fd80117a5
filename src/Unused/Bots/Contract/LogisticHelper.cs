namespace AIContract.Core;

public static class LogisticHelper
{
    /// <summary>The logistic curve, from 0 to 1.</summary>
    public static double Evaluate(double value, double intercept, double slope) => 1 / (1 + Math.Exp(-(value * slope + intercept)));
}
