namespace Harbinet.Zivazo.Core.Rules;

public sealed class ScoreCalculatorZivazo : ScoreCalculatorBase;
