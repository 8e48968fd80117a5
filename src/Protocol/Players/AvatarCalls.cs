using System.Globalization;
using Zivazo;

namespace Harbinet.Avatars;

/// <summary>An avatar of the catalogue.</summary>
[ConfigType("avatar")]
public sealed class Serialization_AvatarsConfig : ConfigObject
{
    public const string Unlockable = "Unlockable";

    /// <summary>Also the name of its picture.</summary>
    public string _id = "";

    public string relatedFeature = "";

    /// <summary><see cref="Unlockable"/>, or anything else for a free one.</summary>
    public string type = "";

    /// <summary>The time from which it is listed, in ISO form.</summary>
    public string visibility = "";

    public string Id => _id;
    public string Feature => relatedFeature;
    public string Type => type;
    public bool IsFree => type != Unlockable;

    /// <summary>In UTC. One without a readable date has always been there.</summary>
    public DateTime Visibility => DateTime.TryParse(
        visibility, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var date)
            ? date
            : DateTime.MinValue;
}

public sealed class GetPlayerAvatarsRequest
{
    public const string Call = "Avatar_GetPlayerAvatars";
}

public sealed class GetPlayerAvatarsResponse
{
    public SerializedAvatar[]? avatars;
}

/// <param name="avatarId">The avatar's id behind the <see cref="Prefix"/>.</param>
public sealed record SerializedAvatar(string avatarId, string obtainDate)
{
    public const string Prefix = "avatar.";

    public string Id => avatarId[Math.Min(Prefix.Length, avatarId.Length)..];
}

public sealed class Avatars_ChangeAvatarRequest
{
    public const string Call = "Avatar_ChangeAvatar";

    /// <summary>Empty for the picture of the player's social network.</summary>
    public string avatarId = "";
}

public sealed class Avatars_ChangeAvatarResponse;
