namespace Zivazo;

/// <summary>What a feature multiplies a table's entry by, for each outcome of a match.</summary>
public sealed class MatchOutcomesInfos
{
    public float win;
    public float lose;
    public float tie;

    public float Win => win;
    public float Lose => lose;
    public float Tie => tie;
}
