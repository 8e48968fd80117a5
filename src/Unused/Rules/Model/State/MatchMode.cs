namespace Harbinet.Zivazo.Core.DataModel;

/// <summary>How many points a match is played to.</summary>
public interface IMatchMode
{
    int GetTargetScore();
}

public sealed class MatchModeA301 : IMatchMode
{
    public int GetTargetScore() => 301;
}

public sealed class MatchModeA501 : IMatchMode
{
    public int GetTargetScore() => 501;
}

public sealed class MatchModeA1001 : IMatchMode
{
    public int GetTargetScore() => 1001;
}

public sealed class MatchModeA2001 : IMatchMode
{
    public int GetTargetScore() => 2001;
}

public sealed class MatchModeA3001 : IMatchMode
{
    public int GetTargetScore() => 3001;
}
