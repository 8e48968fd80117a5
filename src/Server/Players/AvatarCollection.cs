using Harbinet.Avatars;
using Harbinet.Players;

namespace Harbinet.Server.Players;

/// <summary>The avatars: free ones, those that come with an achievement, and those given as the reward "avatar.ID".</summary>
sealed class AvatarCollection : Feature
{
    Serialization_AvatarsConfig[] catalogue = [];

    public bool Owns(Caller player, string id) => Owned(player).Any(owned => owned.Id == id);

    protected internal override void SetUp(Setup setup)
    {
        catalogue = Server.Catalogue.Read<Serialization_AvatarsConfig[]>("avatars");
        foreach (var avatar in catalogue)
            setup.Config("avatar", avatar.Id, avatar);
        setup.Reward(SerializedAvatar.Prefix, Grant, id => catalogue.Any(avatar => SerializedAvatar.Prefix + avatar.Id == id));
        setup.On<AccountCreated>(GiveFace);
    }

    /// <summary>So that the newcomers at a table can be told apart.</summary>
    void GiveFace(AccountCreated born)
    {
        if (catalogue.Where(avatar => avatar.IsFree && avatar.Visibility <= Server.Now).ToArray() is [_, ..] free)
            born.Player.Data.Set(PlayerKeys.Avatar, free[Server.Chance.Next(free.Length)].Id);
    }

    static IEnumerable<RewardAmount> Grant(Caller player, RewardAmount reward, string because) =>
        player.Record<WonAvatars>().dates.TryAdd(reward.id[SerializedAvatar.Prefix.Length..], player.Now)
            ? [Amounts.Reward(reward.id, 1)]
            : [];

    [Call(GetPlayerAvatarsRequest.Call)]
    GetPlayerAvatarsResponse List(Caller player) =>
        new() { avatars = [.. Owned(player).Select(static owned => new SerializedAvatar(SerializedAvatar.Prefix + owned.Id, owned.Since.ToString("O")))] };

    [Call(Avatars_ChangeAvatarRequest.Call)]
    void Change(Caller player, Avatars_ChangeAvatarRequest request)
    {
        if (request.avatarId.Length > 0 && !Owned(player).Any(owned => owned.Id == request.avatarId))
            throw new CallFailed("The player doesn't own that avatar.", CallFailure.Forbidden);
        player.Data.Set(PlayerKeys.Avatar, request.avatarId);
    }

    IEnumerable<(string Id, DateTime Since)> Owned(Caller player)
    {
        var won = player.Record<WonAvatars>().dates;
        foreach (var avatar in catalogue)
        {
            if (!avatar.IsFree && Server.Feature<Achievements>().IsReached(player, avatar.Feature))
                won.TryAdd(avatar.Id, player.Now);
            if (won.TryGetValue(avatar.Id, out var since))
                yield return (avatar.Id, since);
            else if (avatar.IsFree && avatar.Visibility <= player.Now)
                yield return (avatar.Id, player.Created);
        }
    }

    sealed class WonAvatars
    {
        public Dictionary<string, DateTime> dates = [];
    }
}
