using System.Collections;
using Harbinet.Home;

namespace Harbinet.Store;

/// <summary>Introduces the coupons in two steps, and ends in their popup.</summary>
public sealed class CouponTutorialController : Component
{
    static readonly Vector2 HandEnd = new(408.21f, -220);

    SceneObject firstPart = null!, secondPart = null!;
    TextLabel roredodiText = null!;
    RectTransform balloonTransform = null!, couponTransform = null!, buttonTransform = null!, handTransform = null!;

    /// <summary>Over the home and its bars.</summary>
    public static void Show()
    {
        var layer = ScreenScene.BuildCanvas("Coupon tutorial", HomeFrame.BarOrder + 2);
        layer.GetComponent<Canvas>()!.SortingLayerName = HomeFrame.Layer;
        layer.Transform.Build(layer.AddComponent<CouponTutorialController>().Look());
    }

    public void OnFirstPartClicked()
    {
        Say("coupon_tutorial_second_step", isFirst: false);
        Pop(balloonTransform);
        handTransform.TweenAnchorPosition(HandEnd, 1).SetLoops(-1, LoopType.Yoyo);
    }

    public void OnCouponsClosed()
    {
        Destroy(SceneObject);
        ServiceLocator.NavigationSystem.EnqueueNavigation(SeasonalCouponsBuySceneController.SceneName);
    }

    protected override void OnStart() => StartRoutine(Introduce());

    IEnumerator Introduce()
    {
        Say("coupon_tutorial_first_step", isFirst: true);
        foreach (var (wait, part) in new[] { (1, couponTransform), (0.3, balloonTransform), (1.5, buttonTransform) })
        {
            yield return new WaitForSeconds(wait);
            Pop(part);
        }
    }

    void Say(string key, bool isFirst)
    {
        firstPart.SetActive(isFirst);
        secondPart.SetActive(!isFirst);
        roredodiText.Text = key.GetLocalization();
    }

    static void Pop(Transform part)
    {
        Tweens.Kill(part, complete: true);
        part.SceneObject.SetActive(true);
        part.TweenPunchScale(new Vector3(0.15f), 0.2, vibrations: 0, elasticity: 0).SetEase(Ease.OutQuad);
    }

    Element Look() => Area(
        Fill(Theme.Scrim.WithAlpha(0.84f)).Blocking(),
        Icon("hosts/odeline-pointing", 620).At(new Vector2(0.5f, 0), -340, 0, new Vector2(0.5f, 0)),
        Balloon("left", false, Text("", 36, wrap: true).Inset(12).Out<TextLabel>(label => roredodiText = label))
            .Size(560, 260).At(new Vector2(0.5f, 0), 220, 400).Hidden().Out<RectTransform>(rect => balloonTransform = rect),
        Area(
            Area(Picture("ui/glow").Inset(-140), Picture("icons/coupon-season").Fill()).Size(320, 320).At(new Vector2(0.5f, 0.72f))
                .Hidden().Out<RectTransform>(rect => couponTransform = rect),
            SunButton("coupon_tutorial_next".GetLocalization(), OnFirstPartClicked).Size(420, 120)
                .At(new Vector2(0.5f, 0), 220, 150).Named("next").Hidden().Out<RectTransform>(rect => buttonTransform = rect)
        ).Do(built => firstPart = built),
        Area(
            Area(CurrencyPill("icons/coupon-season", "0", OnCouponsClosed).Scaled(1.4f)).Size(400, 140).At(new Vector2(0.5f, 1), 280, -200)
                .Pressable(OnCouponsClosed).Named("coupons"),
            Picture("hosts/hand-cursor").At(new Vector2(0.5f, 1), HandEnd.X + 20, HandEnd.Y - 80)
                .Out<RectTransform>(rect => handTransform = rect)
        ).Fill().Hidden().Do(built =>
        {
            // As wide as an upright window, at the right edge.
            (built.RectTransform!.AnchorMin, built.RectTransform.OffsetMin) = (new Vector2(1, 0), new Vector2(-1080, 0));
            secondPart = built;
        }));
}

/// <summary>Once on a device, for a player who has no coupons and a use for them.</summary>
public sealed class CouponsTutorialAuthority : Authority, IEntryPointHandler<EnterPanel>
{
    static readonly string ppKey = Preferences.Everywhere("CouponsTutorialSeen");

    public override float Priority => AuthorityPriority.CouponTutorial;

    public override bool CanWait => true;

    public AuthorityDirective Execute(EnterPanel entryPoint)
    {
        if (Preferences.GetInt(ppKey) == 1 || ServiceLocator.RuzuraDeze?.SeasonalCoupons > 0
            || !ServiceLocator.FeatureBlockModel.IsFeatureEnabled("coupons"))
            return AuthorityDirective.Continue;
        CouponTutorialController.Show();
        Preferences.SetInt(ppKey, 1);
        return AuthorityDirective.Break;
    }
}

sealed class CouponsHome : IHomeFeature
{
    public void AddTo(HomeParts home) => home.AddCheck<CouponsTutorialAuthority>(CheckPlace.Home);
}
