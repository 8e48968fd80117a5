namespace Harbinet.Restaurant;

/// <summary>The room itself, in every state of its floor, with the lift in which cooks come and go.</summary>
public sealed class FloorBackground : FloorPart
{
    public abstract class FloorBackgroundMessage : FloorPartMessage;

    /// <summary>The floor has just been opened.</summary>
    public sealed class FloorUnlockedMessage : FloorBackgroundMessage;

    public sealed class ChefMovedToHere : FloorBackgroundMessage;

    public sealed class ChefMovedFromHere : FloorBackgroundMessage;

    public TextLabel floorTitle = null!, floorNumber = null!;

    /// <summary>The lift with all that belongs to an open floor.</summary>
    public SceneObject lifterAnimator = null!;

    /// <summary>The cabin and whoever stands in it.</summary>
    public SceneObject lifterInternalObj = null!;

    public SceneObject elevatorLightObj = null!;

    /// <summary>The light in which a new floor appears.</summary>
    public CanvasGroup newFloorEffect = null!;

    /// <summary>Where a cook stands in the lift.</summary>
    public Transform chefStartPosition = null!;

    public Image fullBackgroundImg = null!, sideBackgroundImg = null!, topLifterBackground = null!, rightLifterBackground = null!;
    public Image leftDoorImg = null!, rightDoorImg = null!;
    public Transform decorationSocket = null!;

    SceneObject? decoration;
    bool _reloadFloorOnDisable;
    Sequence? effect;
    string? shownFloor;

    public override void ConfigureData(Floor floorData)
    {
        // A cook's arrival shows the floor anew while the doors are still closing.
        if (shownFloor != floorData.id || floorData.floorState != FloorState.Active)
            StopEffects();
        shownFloor = floorData.id;
        Destroy(decoration);
        decoration = null;
        var isActive = floorData.floorState == FloorState.Active;
        lifterAnimator.SetActive(isActive);
        fullBackgroundImg.SceneObject.SetActive(!isActive);
        switch (floorData.floorState)
        {
            case FloorState.ComingSoon or FloorState.Locked or FloorState.Unlocked:
                (fullBackgroundImg.Sprite, fullBackgroundImg.Color) = (Palace.GetWallBackground(), Color.White);
                break;
            case FloorState.UnderConstruction or FloorState.ReadyToBeActivated:
                (fullBackgroundImg.Sprite, fullBackgroundImg.Color) = (Palace.GetUnderconstructionBackground(), Color.White);
                break;
            case FloorState.Active:
                ShowRoom(floorData);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(floorData), $"Type {floorData.floorState} not supported");
        }
    }

    public override void MessageReceived(FloorPartMessage? message)
    {
        if (FloorData is not { } floor)
            return;
        switch (message)
        {
            case FloorUnlockedMessage:
                Release(floor, FloorPartType.RecipeReady, FloorPartType.RecipeNotReady, FloorPartType.Timer);
                ShowNewFloor(floor);
                break;
            case ChefMovedToHere:
                floor.GetPart?.Invoke(FloorPartType.ChefAnimation, true);
                Release(floor, FloorPartType.RecipeReady);
                // First the cabin, in which the cook will stand.
                MoveDoors();
                floor.SendMessage?.Invoke(new(FloorPartType.ChefAnimation, new FloorAnimator.ChefEnterFloorMessage(chefStartPosition)));
                break;
            case ChefMovedFromHere:
                Release(floor, FloorPartType.RecipeReady, FloorPartType.RecipeInfo, FloorPartType.RecipeNotReady, FloorPartType.Timer);
                MoveDoors();
                floor.SendMessage?.Invoke(new(FloorPartType.ChefAnimation, new FloorAnimator.ChefExitFloorMessage(chefStartPosition)));
                break;
        }
    }

    protected internal override void OnRelease()
    {
        var isInterrupted = _reloadFloorOnDisable;
        StopEffects();
        (_reloadFloorOnDisable, shownFloor) = (isInterrupted, null);
        Destroy(decoration);
        decoration = null;
    }

    /// <summary>A floor that scrolls away in the middle of an effect is brought up to date at once.</summary>
    protected override void OnDisable()
    {
        if (!_reloadFloorOnDisable)
            return;
        _reloadFloorOnDisable = false;
        FloorData?.Reload();
    }

    void ShowRoom(Floor floor)
    {
        var look = Palace.GetFloorBackground(floor.id);
        Show(sideBackgroundImg, look?.Side);
        Show(topLifterBackground, look?.TopLifter);
        Show(rightLifterBackground, look?.RightLifter);
        decoration = Palace.GetFloorTemplate(floor.id)?.Build(decorationSocket);
        floorNumber.Text = $"{floor.orderInBuilding + 1}";
        floorTitle.Text = floor.nameKey.GetLocalization().FirstCharToUpper();
    }

    static void Show(Image image, Sprite? sprite)
    {
        image.Sprite = sprite;
        image.SceneObject.SetActive(sprite is not null);
    }

    static void Release(FloorPartData floor, params ReadOnlySpan<FloorPartType> parts)
    {
        foreach (var part in parts)
            floor.ReleasePart?.Invoke(part);
    }

    void ShowNewFloor(FloorPartData floor)
    {
        newFloorEffect.SceneObject.SetActive(true);
        newFloorEffect.Alpha = 1;
        _reloadFloorOnDisable = true;
        FXController.Instance?.PlaySound(SoundId.unlockSound);
        effect?.Kill();
        (effect = new Sequence()).AppendInterval(3).Append(newFloorEffect.TweenFade(0, 1)).AppendCallback(() =>
        {
            // The tower may have been left in the middle of it.
            if (!this.IsPresent())
                return;
            newFloorEffect.SceneObject.SetActive(false);
            _reloadFloorOnDisable = false;
            floor.Reload(messages: new TypeMessage(FloorPartType.RecipeNotReady, new RecipeNotReadyMessage()));
        });
    }

    void MoveDoors()
    {
        _reloadFloorOnDisable = true;
        lifterInternalObj.SetActive(true);
        elevatorLightObj.SetActive(true);
        effect?.Kill();
        (effect = new Sequence())
            .AppendInterval(1).Append(Widen(leftDoorImg, 0)).Join(Widen(rightDoorImg, 0))
            .AppendInterval(3).Append(Widen(leftDoorImg, 1)).Join(Widen(rightDoorImg, 1))
            .AppendCallback(() =>
            {
                lifterInternalObj.SetActive(false);
                elevatorLightObj.SetActive(false);
                _reloadFloorOnDisable = false;
            });
    }

    /// <summary>Each leaf hangs on an object whose pivot is its outer edge.</summary>
    static Transform Hinge(Image door) => door.Transform.Parent!;

    static Tween Widen(Image door, float share) => Hinge(door).TweenScale(new Vector3(share, 1, 1), 1);

    void StopEffects()
    {
        effect?.Kill();
        effect = null;
        _reloadFloorOnDisable = false;
        Hinge(leftDoorImg).LocalScale = Hinge(rightDoorImg).LocalScale = Vector3.One;
        lifterInternalObj.SetActive(false);
        elevatorLightObj.SetActive(false);
        newFloorEffect.SceneObject.SetActive(false);
    }
}
