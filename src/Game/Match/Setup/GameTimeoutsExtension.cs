using Harbinet.Zivazo.Core.DataModel;

namespace Zivazo;

/// <summary>Finds the chat switch of a moment; without one the chat stays as it is.</summary>
public static class GameTimeoutsExtension
{
    public static ChatState<string>? IsChatEnabledOnGamePhase(this IGameTimeouts? timeouts, GamePhase phase) =>
        Find(timeouts?.ChatStateOnGamePhases, phase.ToString());

    public static ChatState<int>? IsChatEnabledOnTrick(this IGameTimeouts? timeouts, int trick) =>
        Find(timeouts?.ChatStateOnTricks, trick);

    static ChatState<T>? Find<T>(ChatState<T>[]? states, T value) =>
        states is null ? null : Array.Find(states, state => EqualityComparer<T>.Default.Equals(state.Value, value));
}
