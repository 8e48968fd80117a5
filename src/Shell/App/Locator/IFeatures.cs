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

    /// <summary>The icons that every text may show by name.</summary>
    TextSpriteSheet TextIcons { get; }

    /// <summary>Whoever is at a table isn't led away from it.</summary>
    bool IsAtTable { get; }

    /// <summary>The server's name of a call.</summary>
    string BackendNameOf(string eventName);

    /// <summary>The call goes over the socket itself, past the client's rules for trying again.</summary>
    bool GoesOverSocket(Type input);

    /// <summary>Told of every call, for reports of those that go astray.</summary>
    void OnCallStep(string eventName, CallStep step);
}

public enum CallStep { Prepared, Sent }
