namespace Harbinet.Account;

/// <summary>The earlier backend, from which players bring their things.</summary>
public interface IGamaSerinMigrationClient
{
    /// <param name="token">What proves the login.</param>
    /// <returns>Nothing when nobody there has this login.</returns>
    Task<GSUser?> Authenticate(AuthMethod authMethod, string token);

    /// <summary>Nothing more will be played on the account.</summary>
    Task FinalizePlayerState();

    Task<string> DownloadMigrationUnit(string unitName);

    /// <summary>Ends the login too.</summary>
    Task SetMigrated(string newUserId);
}
