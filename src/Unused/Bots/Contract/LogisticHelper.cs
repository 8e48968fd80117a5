using Harbinet.Foundation;
using Harbinet.Zivazo.Core;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace AIContract.Core;

public static class LogisticHelper
{
    /// <summary>The logistic curve, from 0 to 1.</summary>
    public static double Evaluate(double value, double intercept, double slope) => 1 / (1 + Math.Exp(-(value * slope + intercept)));
}
