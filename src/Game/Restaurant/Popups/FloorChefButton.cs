namespace Harbinet.Restaurant;

/// <summary>
/// A cook to choose, by the floor where he is now. All buttons of a popup hear of every choice, so that only one is selected.
/// </summary>
public sealed class FloorChefButton : Component
{
    public Color busyColor = Theme.Muted, notBusyColor = Theme.Gain;
    public Color busyColorBackground = Color.White.WithAlpha(0.75f), notBusyColorBackground = Color.White;

    /// <summary>Over a cook who has nothing to do.</summary>
    public SceneObject? balloonObj;

    public SceneObject? checkObj;

    /// <summary>Lies over the portrait of a cook who can't come.</summary>
    public SceneObject? circleBusyFadeImg;

    public Image? labelStateImg, backgroundImg;
    public TextLabel? floorTitleText, labelText;
    public RectTransform chefSocket = null!;

    Floor? floor;
    StringEvent? chefChosenIdEvent, chefSelectedEvent;
    bool _isSelected, _isSelectable;
    SceneObject? portrait;
    string _targetFloorId = "";

    static FoodPalaceManager Palace => ServiceLocator.FoodPalaceManager;

    /// <summary>The card in the list of cooks.</summary>
    public static Element Build() => Driven<FloorChefButton>(static button => Area(
        Picture("ui/well").Fill().Out<Image>(image => button.backgroundImg = image),
        Portrait(button).Box(22, 14, 166, 166),
        Icon("restaurant/sleep", 56).At(new Vector2(1, 1), -26, -30).Named("asleep").Do(built => button.balloonObj = built),
        Icon("ui/step-done", 60).At(new Vector2(1, 1), -42, -42).Named("chosen").Do(built => button.checkObj = built),
        Text("", 28, weight: FontWeight.ExtraBold).Box(8, 194, 194, 44).Named("floor")
            .Out<TextLabel>(label => button.floorTitleText = label),
        Row(8, Icon("glyphs/clock", 24).Out<Image>(icon => button.labelStateImg = icon),
            Text("", 26).Out<TextLabel>(label => button.labelText = label)).Box(8, 244, 194, 40).Named("state")
    ).Fill()).Pressable<FloorChefButton>(static button => button.OnChefSelected()).AsSwitch();

    /// <summary>A portrait alone, for screens that only show a cook.</summary>
    public static Element BuildPortrait() => Driven<FloorChefButton>(static button => Portrait(button));

    public void SetData(Floor floorData, string targetFloorId, StringEvent? chefChosenIdEvent, StringEvent? chefSelectedEvent)
    {
        (floor, _targetFloorId, this.chefSelectedEvent) = (floorData, targetFloorId, chefSelectedEvent);
        this.chefChosenIdEvent?.RemoveListener(ChefSelected);
        this.chefChosenIdEvent = chefChosenIdEvent;
        var isBusy = floorData.recepyState is RecepyState.InProduction or RecepyState.WaitingRedeem;
        SetChef(floorData.id, isBusy);
        labelText?.Text = (isBusy ? "food_palace_chef_choose_busy" : "food_palace_chef_choose_not_busy").GetLocalization();
        floorTitleText?.Text = floorData.nameKey.GetLocalization().FirstCharToUpper();
        labelText?.Color = isBusy ? busyColor : notBusyColor;
        labelStateImg?.Color = isBusy ? busyColor : notBusyColor;
        labelStateImg?.Sprite = Sprites.Get(isBusy ? "glyphs/clock" : "glyphs/check");
        backgroundImg?.Color = isBusy ? busyColorBackground : notBusyColorBackground;
        balloonObj?.SetActive(!isBusy);
        checkObj?.SetActive(false);
        _isSelectable = !isBusy;
        chefChosenIdEvent?.AddListener(ChefSelected);
    }

    /// <summary>Cooks who are free, and not chosen, all have the same face.</summary>
    public SceneObject? SetChef(string chefId, bool isBusy)
    {
        var key = chefId[(chefId.LastIndexOf('.') + 1)..];
        if ((isBusy || _isSelected ? Palace.GetChefPic(key) : Palace.GetGenericChefPic()) is not { } template)
            return null;
        Destroy(portrait);
        portrait = ChefPortrait.Put(template, chefSocket);
        circleBusyFadeImg?.SetActive(isBusy && floor is not null);
        return portrait;
    }

    public void OnChefSelected()
    {
        if (_isSelectable && floor is not null)
            chefChosenIdEvent?.Invoke(floor.id);
    }

    public void ChefSelected(string chefId)
    {
        if (!_isSelectable || floor is null)
            return;
        var (isMine, wasSelected) = (chefId == floor.id, _isSelected);
        _isSelected = isMine && !wasSelected;
        foreach (var moving in (Transform?[])[Transform, balloonObj?.Transform, labelStateImg?.Transform, checkObj?.Transform])
            if (moving is not null)
                Tweens.Kill(moving, complete: true);
        if (isMine)
        {
            Transform.TweenShakeScale(new Vector3(0.15f), 0.35);
            chefSelectedEvent?.Invoke(_isSelected ? chefId : "");
        }

        if (_isSelected == wasSelected)
            return;
        backgroundImg?.Sprite = Sprites.Get(_isSelected ? "ui/well-chosen" : "ui/well");
        Show(balloonObj, !_isSelected, 0.15);
        Show(labelStateImg?.SceneObject, !_isSelected, 0.25);
        ShowCheck();
        SetChef(_targetFloorId, isBusy: false);
        Reappear();
    }

    protected override void OnEnd() => chefChosenIdEvent?.RemoveListener(ChefSelected);

    static Element Portrait(FloorChefButton button) => Area(
        Area().Do(built => button.chefSocket = built.RectTransform!),
        Picture("ui/round-dark", Color.White.WithAlpha(0.35f)).Fill().Named("busy").Hidden().Do(built => button.circleBusyFadeImg = built));

    static void Show(SceneObject? thing, bool isShown, double delay)
    {
        if (thing is null || thing.ActiveSelf == isShown)
            return;
        thing.SetActive(true);
        thing.Transform.LocalScale = isShown ? default : Vector3.One;
        var change = thing.Transform.TweenScale(isShown ? 1 : 0, 0.25).SetEase(Ease.OutQuad);
        if (isShown)
            change.SetDelay(delay);
        else
            change.OnComplete(() => thing.SetActive(false));
    }

    void ShowCheck()
    {
        checkObj?.SetActive(_isSelected);
        if (checkObj is null || !_isSelected)
            return;
        checkObj.Transform.LocalScale = default;
        checkObj.Transform.TweenScale(1.35f, 0.5).SetDelay(0.5).SetEase(Ease.OutElastic);
    }

    void Reappear()
    {
        var group = SceneObject.GetOrAdd<CanvasGroup>();
        Tweens.Kill(group);
        group.Alpha = 0;
        group.TweenFade(1, 0.25).OnComplete(() => portrait.OrNull()?.GetComponent<Animator>()?.SetTrigger(ChefPortrait.Selected));
    }
}
