using Harbinet.Account;

namespace Harbinet.Server.Accounts;

/// <summary>Players from an earlier database. Without one everybody counts as moved, and the addresses under which it would be read are empty.</summary>
sealed class Migration : Feature
{
    [Call(MigrationCall.GetStatus)]
    static MigrationStatus GetStatus(Caller player, SignedAuthentications _) => new() { migrated = true };

    [Call(MigrationCall.SetMigrated)]
    static void SetMigrated(Caller player)
    {
    }

    [Call(MigrationCall.GetDevicePlayers)]
    static GetDevicePlayersResponse GetDevicePlayers(Caller player, GetDevicePlayersRequest _) => new() { players = [] };
}
