using Harbinet.Analytics.Events;

namespace Zivazo;

/// <summary>The running match as analytics see it.</summary>
public interface IZivazoGameContext
{
    long OurScore { set; }
    long TheirScore { set; }
    GameCtx Get();
}

public sealed class ZivazoGameContext : IZivazoGameContext
{
    public long OurScore { get; set; }
    public long TheirScore { get; set; }

    public GameCtx Get() => GameCtx.GetWith(1, false, false, 0, 1, "", 1, 4, "", 0, 1, our_score: OurScore, their_score: TheirScore);
}
