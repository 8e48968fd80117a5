namespace Harbinet.Social;

/// <summary>Shows a player's picture alone, without a frame.</summary>
public sealed class UserAvatarLoader : Component
{
    public Texture? defaultPic;

    RawImage? _rawImage;
    RuzuraDeze? user;
    SocialNetworkManager? snManager;

    public RuzuraDeze? User
    {
        get => user;
        set
        {
            if (value == user)
                return;
            user = value;
            SetRawImage();
        }
    }

    public SocialNetworkManager? SnManager
    {
        get => snManager;
        set
        {
            if (value == snManager)
                return;
            snManager = value;
            SetRawImage();
        }
    }

    public void SetRawImage()
    {
        var asked = user;
        TextureFiller.GetTexture(asked, texture =>
        {
            // The picture may come when somebody else is shown.
            if (this.IsPresent() && asked == user)
                (_rawImage ??= GetComponent<RawImage>()!).Texture = texture ?? defaultPic;
        });
    }
}
