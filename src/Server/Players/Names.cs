using System.Globalization;
using System.Text;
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
        && name.EnumerateRunes().Any(IsVisible) && !name.EnumerateRunes().Any(IsControl);

    static bool IsVisible(Rune rune) => Rune.IsLetterOrDigit(rune) || Rune.IsSymbol(rune) || Rune.IsPunctuation(rune);

    /// <summary>Also what turns the direction of the text around it; the joiner is let through, since emoji are made with it.</summary>
    static bool IsControl(Rune rune) => rune.Value != 0x200D && Rune.GetUnicodeCategory(rune)
        is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;
}
