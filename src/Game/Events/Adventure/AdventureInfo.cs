using Harbinet.Home;

namespace Harbinet.Events.Adventure;

public enum AdventureAuthorityPriority
{
    Info = 100,
}

/// <summary>Explains the adventure at the first visit.</summary>
public sealed class AdventureInfoPopupAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    public LoadSceneButton loadSceneButton = null!;

    public override float Priority => (float)AdventureAuthorityPriority.Info;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (!loadSceneButton.HasAutoNavigation())
            return AuthorityDirective.Continue;
        loadSceneButton.EnqueueLoadScene();
        return AuthorityDirective.Break;
    }
}

public sealed class AdventureInfoPopupController : PopupSceneController
{
    public const string SceneName = "AdventureInfoPopup";

    public Image step1Image = null!;
    public Image[] attempts = [];

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (ServiceLocator.AdventureBundleConfig is not { } pack)
            return;
        step1Image.Sprite = pack.Step1InfoPopup;
        foreach (var attempt in attempts)
            attempt.Sprite = pack.AttemptSprite;
    }
}

/// <summary>A coupon, an attempt and a gift, with a line each.</summary>
[Scene(AdventureInfoPopupController.SceneName)]
sealed class AdventureInfoScene : PopupScene<AdventureInfoPopupController>
{
    protected override PopupShape? Shape => PopupShape.OfHeight(980);

    protected override Element Content(AdventureInfoPopupController popup) => PopupPanel(
        "adventure_event_title".GetLocalization(), popup.Close, false,
        Line(0, "adventure_info_1", Icon("icons/coupon-season", 130).Out<Image>(built => popup.step1Image = built)),
        Line(1, "adventure_info_2", Icon("adventure/sweet-full", 130).Out<Image>(built => popup.attempts = [built])),
        Line(2, "adventure_info_3", Icon("chests/gift-medium", 140)),
        SunButton("got_it".GetLocalization(), popup.Close, size: Theme.MainButtonText).Named("ok").Bottom(126, 52, 160));

    static Element Line(int index, string key, Element picture) => Well(
        picture.At(new Vector2(0, 0.5f), 116, 0, new Vector2(0.5f)),
        Text(key.GetLocalization(), 34, align: TextAlignment.CapitalLeft, wrap: true).Fill(220, 12, 30, 12)).Top(204, 92 + index * 222, 54);
}

/// <summary>Shows the adventure's traveller on another screen.</summary>
public sealed class AdventureInstantiateCharacter : Component
{
    public Transform targetTransform = null!;
    public float scale = 1;
    public bool flip;

    protected override void OnStart()
    {
        if (ServiceLocator.AdventureBundleConfig is { } pack)
            pack.CharacterAnimator.Build(targetTransform).Transform.LocalScale = new Vector3(flip ? -scale : scale, scale, scale);
    }
}

/// <summary>The end of the road. The map then begins again.</summary>
[Scene(SceneName)]
sealed class AdventureConcludedScene : PopupScene<PopupSceneController>
{
    public const string SceneName = "AdventureConcludedPopup";

    protected override PopupShape? Shape => PopupShape.OfHeight(1000);

    protected override Element Content(PopupSceneController popup) =>
        PopupPanel("adventure_concluded_title".GetLocalization(), popup.Close, false,
            Stage("teal",
                Picture("ui/rays", Color.White.WithAlpha(0.5f)).Size(1000, 1000).At(new Vector2(0.5f)),
                Icon("adventure/fox-cheer", 440).At(new Vector2(0.5f), 0, -190)).Top(520, 92, 54),
            Point().At(new Vector2(0.5f, 1), 0, -330).With<Confetti>(static paper => paper.Burst(60)),
            Text("adventure_concluded_text".GetLocalization(), 36, Theme.Muted, wrap: true).Top(150, 630, 70),
            SunButton("got_it".GetLocalization(), popup.Close, size: Theme.MainButtonText).Named("ok").Bottom(126, 52, 160));
}
