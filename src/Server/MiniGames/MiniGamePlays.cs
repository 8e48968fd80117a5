namespace Harbinet.Server.MiniGames;

static class MiniGamePlays
{
    /// <summary>The type of the first step that any mini-game fulfils.</summary>
    public const string Step = "miniGame";

    /// <summary>The feature switch of them all.</summary>
    public const string Switch = "miniGames";
}
