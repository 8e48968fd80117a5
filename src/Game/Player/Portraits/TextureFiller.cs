namespace Harbinet.FoundationEngine;

/// <summary>
/// Finds the picture of a player: the chosen avatar, or the one of a social network. A callback first gets the default
/// picture, so that something shows at once, and the real one when it is known.
/// </summary>
public static class TextureFiller
{
    /// <summary>An address that means: no picture of one's own.</summary>
    const string DefaultPic = "def_user_pic";

    /// <summary>How many downloaded pictures are kept.</summary>
    const int MAXSize = 12;

    static readonly Dictionary<string, Texture> CachedPics = [];

    /// <summary>The keys of the kept pictures, the oldest first.</summary>
    static readonly List<string> _uids = [];

    public static void GetTexture(string? picURL, string? avatarId, Action<Texture>? callback) =>
        GetTexture(picURL, picURL, avatarId, callback);

    public static void GetTexture(string? uid, string? picURL, string? avatarId, Action<Texture>? callback)
    {
        if (!HasPic(uid, avatarId, callback))
            GetTextureInternal(uid, picURL, callback);
    }

    public static void GetTexture(RuzuraDeze? user, Action<Texture>? callback) =>
        GetTexture(user?.SocialNetwork, user?.SocialNetworkId, user?.AvatarId, user?.UserId, callback);

    public static void GetTexture(SocialNetwork? network, string? socialNetworkId, string? avatarId, Action<Texture>? callback) =>
        GetTexture(network, socialNetworkId, avatarId, socialNetworkId, callback);

    public static void GetTexture(
        SocialNetwork? network, string? socialNetworkId, string? avatarId, string? userId, Action<Texture>? callback)
    {
        if (HasPic(userId, avatarId, callback) || network is not { } known)
            return;
        ServiceLocator.SocialManager.GetUserPicUrl(known, socialNetworkId ?? "")
            .Then(picURL => GetTextureInternal(userId ?? picURL, picURL, callback))
            .Catch(error => Log.Exception(error));
    }

    /// <summary>Hands over what is there already; false when a download could bring more.</summary>
    static bool HasPic(string? userId, string? avatarId, Action<Texture>? callback)
    {
        if (callback is null)
            return true;
        var avatars = ServiceLocator.AvatarsBundleConfig;
        callback(avatars.defaultData);
        var known = !string.IsNullOrEmpty(avatarId) ? avatars[avatarId].OrNull() : null;
        if (known is null && !string.IsNullOrEmpty(userId))
            known = CachedPics.GetValueOrDefault(userId).OrNull();
        if (known is null)
            return false;
        callback(known);
        return true;
    }

    static void GetTextureInternal(string? uid, string? picURL, Action<Texture>? callback)
    {
        if (!string.IsNullOrEmpty(uid) && picURL is not (null or "" or "-" or DefaultPic) && callback is not null)
            DoFillTexture(uid, picURL, callback).Forget();
    }

    /// <summary>Whoever gets no picture keeps the default one.</summary>
    static async Task DoFillTexture(string uid, string picURL, Action<Texture> callback)
    {
        try
        {
            using var download = WebRequest.Get(picURL);
            var texture = await Photographs.Fetch(download);
            OnTextureLoaded(uid, texture);
            callback(texture);
        }
        catch (Exception error)
        {
            Log.Warning($"The picture {picURL} is missing: {error.Message}");
        }
    }

    static void OnTextureLoaded(string userId, Texture texture)
    {
        if (!CachedPics.ContainsKey(userId))
            _uids.Add(userId);
        CachedPics[userId] = texture;
        if (CachedPics.Count <= MAXSize)
            return;
        CachedPics.Remove(_uids[0]);
        _uids.RemoveAt(0);
    }
}
