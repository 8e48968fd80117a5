using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace ZivazoV2;

/// <summary>What the match brought: coins and tokens, and below them the smaller rewards.</summary>
public sealed class EndMatchCurrencyContainer : Component
{
    CanvasGroup group = null!;
    SceneObject furtherRow = null!;
    TextLabel coinsText = null!;
    TextLabel tokensText = null!;

    public static Element Build(EndMatchPanelArgs args, Action<EndMatchCurrencyContainer> take) => parent =>
    {
        var built = Area().Named("prize")(parent);
        take(built.AddComponent<EndMatchCurrencyContainer>(it => built.Transform.Build(Well(
            Icon(args.win ? "icons/chest-royal-open" : "icons/chest-wood-open", 250).At(new Vector2(0, 0.5f), 144, -4),
            Text("end_match_prize".GetLocalization(), Theme.BodyText, Theme.Muted, align: TextAlignment.CapitalLeft).Top(40, 26).Do(Beside),
            Row(44,
                Gain("icons/coin", args.wonCoins, label => it.coinsText = label),
                Gain("icons/token", args.wonTokens, label => it.tokensText = label)).Top(80, 74).Do(Beside).Do(ToTheLeft),
            Row(28).Top(56, 172).Do(Beside).Do(ToTheLeft).Do(row => it.furtherRow = row)))));
        return built;

        static void Beside(SceneObject part)
        {
            part.RectTransform!.OffsetMin = part.RectTransform.OffsetMin with { X = 290 };
            part.RectTransform.OffsetMax = part.RectTransform.OffsetMax with { X = -24 };
        }
    };

    static void ToTheLeft(SceneObject row) => row.GetComponent<HorizontalLayoutGroup>()!.ChildAlignment = ChildAlignment.MiddleLeft;

    static Element Gain(string icon, long amount, Action<TextLabel> take) =>
        Row(14, Icon(icon, 66), Text("+0", 52, weight: FontWeight.ExtraBold).Do(label => label.GetComponent<TextLabel>()!.AutoSize = false).Out(take)).Hidden(amount <= 0);

    protected override void OnWakeUp() => group = SceneObject.AddComponent<CanvasGroup>();

    public void Init()
    {
        group.Alpha = 0;
        Transform.LocalScale = new Vector3(1, 0, 1);
    }

    public Tween ShowCurrencyPanel()
    {
        group.TweenFade(1, 0.2);
        return Transform.TweenScale(Vector3.One, 0.4).SetEase(Ease.OutBack);
    }

    public Tween Fill(long coins, long tokens)
    {
        tokensText.TweenNumber(0, tokens, 1, Gained);
        return coinsText.TweenNumber(0, coins, 1, Gained);
    }

    /// <summary>The smaller rewards, one after the other.</summary>
    public void FillFurther(IEnumerable<(string Icon, long Amount)> rewards)
    {
        var delay = 0.0;
        foreach (var (icon, amount) in rewards)
        {
            var built = Row(8, Icon(icon, 48), Text(Gained(amount), 32, Theme.Gain, FontWeight.ExtraBold))(furtherRow.Transform);
            built.Transform.LocalScale = new Vector3(0, 0, 1);
            built.Transform.TweenScale(Vector3.One, 0.25).SetEase(Ease.OutBack).SetDelay(delay);
            delay += 0.12;
        }
    }

    static string Gained(long amount) => $"+{amount:N0}";
}
