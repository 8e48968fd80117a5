namespace Harbinet.Avatars;

/// <summary>Carries the id of the avatar that was tapped, to the chooser and to all its buttons.</summary>
public sealed class AvatarSelectedEvent : SceneEvent<string>;

/// <summary>One cell of the avatar chooser.</summary>
public sealed class AvatarImageButton : Component
{
    const float PictureSize = 128;

    public Color lockedColor = new(0.57f, 0.57f, 0.57f);

    RawImage picture = null!;
    Image ground = null!, edge = null!;
    SceneObject checkMark = null!, padlock = null!;

    /// <summary>Empty for the picture of the player's social network.</summary>
    string avatarId = "";

    public static Element Build(AvatarSelectedEvent selected) => Driven<AvatarImageButton>(static cell => Area(
            Picture("ui/well").Fill().Out<Image>(image => cell.ground = image),
            Area(
                Area().With<RawImage>(image => (cell.picture, image.RaycastTarget) = (image, false)),
                Picture("ui/ring-cream").Inset(-PictureSize * 0.08f).Out<Image>(image => cell.edge = image),
                Picture("ui/round-teal").Size(46, 49).At(new Vector2(0.95f, 0.1f))
                    .Containing(Icon("glyphs/check", 26)).Do(built => cell.checkMark = built),
                Icon("icons/lock", 54).At(new Vector2(0.95f, 0.12f)).Do(built => cell.padlock = built))
                .Size(PictureSize, PictureSize)).Named("Face"))
        .Pressable().Do(built =>
        {
            var cell = built.GetComponent<AvatarImageButton>()!;
            built.GetComponent<Button>()!.OnClick.AddListener(() => selected.Invoke(cell.avatarId));
            selected.AddListener(cell.OnAvatarSelected);
        });

    /// <param name="isCurrent">The player's portrait shows it now.</param>
    public void Initialize(string id, Texture? shown, bool isCurrent, bool isLocked)
    {
        (avatarId, picture.Texture, picture.Color) = (id, shown, isLocked ? lockedColor : Color.White);
        checkMark.SetActive(isCurrent);
        padlock.SetActive(isLocked);
    }

    public void SetPicture(Texture shown) => picture.Texture = shown;

    void OnAvatarSelected(string id)
    {
        ground.Sprite = Sprites.Get(id == avatarId ? "ui/well-chosen" : "ui/well");
        edge.Sprite = Sprites.Get(id == avatarId ? "ui/ring-gold" : "ui/ring-cream");
    }
}
