namespace Harbinet.Zivazo.Core.DataModel;

public enum TargetScoreZivazoClassic
{
    A80 = 81,
}
