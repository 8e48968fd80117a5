namespace Harbinet.Server.Accounts;

/// <summary>A player is on one device at a time: the others are told who has taken over.</summary>
sealed class OneDevice : Feature
{
    const int MostDevices = 16;
    const int Longest = 128;

    /// <summary>
    /// Tells a game whose line was down when another device took over. One that has just been started claims the player itself.
    /// </summary>
    protected internal override void SetUp(Setup setup) => setup.On<Arrived>(arrived =>
    {
        if (arrived.Player.Record<AccountDevices>() is { ids: [_, .., var holder] } known)
            Server.Push(arrived.Connection, PushCode.SessionTaken, new LastPlatform { device = holder, since = known.since });
    });

    /// <summary>The id of the device that has the player; empty before the first one has said so.</summary>
    public string HolderOf(Caller player) => player.Record<AccountDevices>().ids.LastOrDefault("");

    /// <param name="device">Empty for a game that doesn't say.</param>
    public bool HasLeft(Caller player, string device) => device != "" && HolderOf(player) is { Length: > 0 } holder && holder != device;

    /// <summary>
    /// The player begins a match, on the device that has them. Its window may have had the focus all the time, and told nothing when they
    /// came back.
    /// </summary>
    public void NoteMatch(Caller player) => player.Record<AccountDevices>().since = Server.Now;

    [Call("MultiDeviceBlocker_SetDeviceAuthenticated")]
    SetDeviceAuthenticatedEventDataOutput TakeOver(Caller player, SetDeviceAuthenticatedEventDataInput request)
    {
        if (request.device is not { id.Length: > 0 and <= Longest, platform.Length: <= Longest } device)
            throw new Refusal("invalidDevice");
        var devices = player.Record<AccountDevices>();
        var known = devices.ids;
        var isHolder = known.LastOrDefault() == device.id;
        if (request.heldSince != default && request.heldSince < devices.since)
            return new() { since = devices.since, isElsewhere = !isHolder };
        // The holder's time counts anew, too: they may have tried another device in vain, whose line comes back later.
        devices.since = request.heldSince == default || request.heldSince > Server.Now ? Server.Now : request.heldSince;
        if (isHolder)
            return new() { since = devices.since };

        known.Remove(device.id);
        known.Add(device.id);
        if (known.Count > MostDevices)
            known.RemoveAt(0);
        foreach (var other in Server.Connections.Of(player.Id).Where(connection => connection != player.Connection))
        {
            Server.Push(other, PushCode.SessionTaken,
                new LastPlatform { platform = device.platform, device = device.id, since = devices.since });
            Server.Raise(new DeviceReplaced(other));
        }

        return new() { since = devices.since };
    }
}

/// <summary>The player has gone on to another device. The socket of this one stays open until somebody closes its window.</summary>
sealed record DeviceReplaced(Connection Connection);

sealed class AccountDevices
{
    /// <summary>The last one holds the account.</summary>
    public List<string> ids = [];

    /// <summary>When the player last came there, or began a match there. Only their game knows of the moves since.</summary>
    public DateTime since;
}
