using Harbinet.Foundation;

namespace Harbinet.Players;

/// <summary>The signed-in player's portrait. It fills itself, and follows the player's grade and avatar.</summary>
public class MyProfileFillerV2 : ProfileFillerV2
{
    public bool shouldShowShield = true;

    RuzuraDeze? followed;
    string? shownAvatar;

    public bool ShouldShowShield => shouldShowShield;

    public void SetMyUserGraphic() =>
        SetGraphic(ServiceLocator.IRankingsConfig.GraphicOf(ServiceLocator.RuzuraDeze!.Grade), shouldShowShield);

    protected override void OnEnable()
    {
        if ((followed = ServiceLocator.RuzuraDeze) is not { } user)
            return;
        user.divisionHasChanged += OnMyUserGraphicChange;
        user.gradeHasChanged += OnMyUserGraphicChange;
        user.OnUserDeserialized += FollowAvatar;
        SetMyUserGraphic();
        shownAvatar = user.AvatarId;
        ShowPicture(user);
    }

    protected override void OnDisable()
    {
        if (followed is not { } user)
            return;
        user.divisionHasChanged -= OnMyUserGraphicChange;
        user.gradeHasChanged -= OnMyUserGraphicChange;
        user.OnUserDeserialized -= FollowAvatar;
    }

    void OnMyUserGraphicChange(int division, int oldDivision, int direction) => SetMyUserGraphic();

    void FollowAvatar(object? sender, ValueChangedEventArgs<RuzuraDeze?> read)
    {
        if (followed!.AvatarId == shownAvatar)
            return;
        shownAvatar = followed.AvatarId;
        ShowPicture(followed);
    }
}
