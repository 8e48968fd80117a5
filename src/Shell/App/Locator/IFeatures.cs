using Harbinet.Analytics;

namespace Harbinet.App;

/// <summary>All that the shell asks of the game's features. It knows none of them; they know the shell.</summary>
public interface IFeatures
{
    ShellConfig Config { get; }

    /// <summary>Nothing before the server has told who the player is.</summary>
    string? UserId { get; }

    bool IsDeveloper { get; }

    /// <summary>What the screen in front lets others know of the player.</summary>
    void SetStatus(OnlineStatus status);

    IAnalytics NewAnalytics();

    /// <summary>The parts that any answer of the server may carry beside its own.</summary>
    void TakeCommonParts(BaseDataOutput answer);

    /// <summary>What lies over the room behind all panels.</summary>
    Element RoomDressing();
}
