namespace Harbinet.Sorvel.Friends;

/// <summary>The player's friends on the server.</summary>
public interface ISorvelFriends
{
    Task<AllFriends> GetAllFriends();

    /// <summary>Whether a request to that player still waits for an answer.</summary>
    bool IsAlreadyInvited(string playerId);
}

public sealed record AllFriends(IReadOnlyList<string> friends, IReadOnlyList<string> invited);
