namespace Harbinet.Players;

/// <summary>A player's picture in the frame of a rank.</summary>
public class ProfileFillerV2 : Component
{
    /// <summary>A picture 256 wide has its frame scaled by 1.7.</summary>
    internal const float FrameScalePerUnit = 1.7f / 256;

    public RawImage userPic = null!;
    public Image gradeFrame = null!;
    public Image divisionFrame = null!;
    public DivisionCockadeFiller divisionCockade = null!;

    int picturesAsked;

    /// <summary>That player's picture and grade.</summary>
    public void Show(RuzuraDeze user)
    {
        SetGraphic(ServiceLocator.IRankingsConfig.GraphicOf(user.Grade), shouldShowShield: false);
        ShowPicture(user);
    }

    public virtual void SetGraphic(IRankingGraphic? graphic, bool shouldShowShield)
    {
        HideGraphic();
        gradeFrame.SceneObject.SetActive(true);
        gradeFrame.Sprite = graphic?.Frame;
        SetSizeTest();
    }

    public void SetUserPicTexture(Texture? texture) => userPic.Texture = texture;

    public void HideGraphic()
    {
        divisionFrame.SceneObject.SetActive(false);
        divisionCockade.SceneObject.SetActive(false);
        gradeFrame.SceneObject.SetActive(false);
    }

    public Vector3 GetFrameScaleFactor() => new(new Vector2(userPic.RectTransform.Width * FrameScalePerUnit), 0);

    /// <summary>Fits the frame to the picture.</summary>
    public void SetSizeTest()
    {
        gradeFrame.Transform.LocalScale = GetFrameScaleFactor();
        gradeFrame.SetNativeSize();
        gradeFrame.Color = Color.White;
    }

    /// <summary>Shows what is loaded, unless the portrait has gone by then, or shows somebody else.</summary>
    public void ShowPicture(Action<Action<Texture?>> load)
    {
        var asked = ++picturesAsked;
        load(texture =>
        {
            if (this.IsPresent() && asked == picturesAsked)
                SetUserPicTexture(texture);
        });
    }

    protected void ShowPicture(RuzuraDeze user) => ShowPicture(show => TextureFiller.GetTexture(user, show));
}
