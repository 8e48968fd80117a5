using Harbinet.Home;

namespace Harbinet.MiniGames;

/// <summary>The mini-games in the fun castle.</summary>
sealed class MiniGamesHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddFunSection<MinigamesFunSection>();
}
