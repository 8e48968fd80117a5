using Harbinet.Engine;
using Zivazo;

namespace Harbinet.FoundationEngine;

/// <summary>Finds the picture of a player.</summary>
public static class TextureFiller
{
    /// <param name="callback">Gets the picture, at once or later; nothing when the player has none.</param>
    public static void GetTexture(SocialNetwork? network, string? socialNetworkId, string? avatarId, string? userId, Action<Texture?> callback) =>
        callback(string.IsNullOrEmpty(avatarId) ? null : Sprites.Find($"portraits/{avatarId}")?.Texture);
}
