using Harbinet.Players;

namespace Harbinet.Server.Players;

/// <summary>Players choose their names. Names need not be unique.</summary>
sealed class Names : Feature
{
    /// <summary>One character can be any number of accents long.</summary>
    const int MostCodeUnits = 96;

    [Call("UserName_ChangeUserName")]
    static UserName_ChangeUserNameResponse Change(Caller player, UserName_ChangeUserNameRequest request)
    {
        var name = request.name.Trim();
        if (name != player.GuestName && !IsAllowed(name))
            return new() { code = UserName_ChangeUserNameResponse.Refused };
        player.Data.Set(PlayerKeys.Name, name);
        player.Name = name;
        return new() { code = UserName_ChangeUserNameResponse.SUCCESS };
    }

    static bool IsAllowed(string name) =>
        name.Length <= MostCodeUnits && PlayerNames.LengthOf(name) <= PlayerNames.LongestName
        && !name.Contains(PlayerNames.GuestMarker, StringComparison.OrdinalIgnoreCase)
        && PlainText.IsShowable(name);
}
