namespace Harbinet.Server.Accounts;

/// <summary>What a game notes about its own account. Other players never see it: their view of a name is the profile's.</summary>
sealed class AccountDetails : Feature
{
    [Call(AccountCall.Get)]
    AccountInfo Get(Caller player)
    {
        var noted = player.Record<AccountNotes>();
        return new(player.Id, noted.username ?? player.Name, noted.displayName ?? player.Name,
            noted.avatarUrl, noted.language, noted.location, noted.timezone,
            player.Created, Server.Feature<SignIn>().ProvidersOf(player), [.. player.Record<AccountDevices>().ids]);
    }

    [Call(AccountCall.Update)]
    static void Update(Caller player, AccountChange change)
    {
        string?[] texts = [change.username, change.displayName, change.avatarUrl, change.language, change.location, change.timezone];
        if (texts.Any(text => text?.Any(char.IsControl) == true))
            throw new CallFailed("An account's details are single lines.");
        RecordJson.ReadInto(RecordJson.WriteSet(change), player.Record<AccountNotes>());
    }

    sealed class AccountNotes
    {
        public string? username = null, displayName = null;
        public string avatarUrl = "", language = "", location = "", timezone = "";
    }
}
