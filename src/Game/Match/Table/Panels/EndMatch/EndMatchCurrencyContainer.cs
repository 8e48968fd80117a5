using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;

namespace ZivazoV2;

/// <summary>What the match brought: coins and tokens, and below them the smaller rewards.</summary>
public sealed class EndMatchCurrencyContainer : Component
{
    CanvasGroup gains = null!;
    Image chest = null!;
    string openChest = "";
    SceneObject furtherRow = null!;
    TextLabel coinsText = null!;
    TextLabel tokensText = null!;

    public static Element Build(EndMatchPanelArgs args, Action<EndMatchCurrencyContainer> take) => parent =>
    {
        var built = Area().Named("prize")(parent);
        var chest = args.win ? "icons/chest-royal" : "icons/chest-wood";
        take(built.AddComponent<EndMatchCurrencyContainer>(it => built.Transform.Build(Well(
            Icon(chest, 250).At(new Vector2(0, 0.5f), 144, -4).Do(_ => it.openChest = chest + "-open").Out<Image>(image => it.chest = image),
            Text("end_match_prize".GetLocalization(), Theme.BodyText, Theme.Muted, align: TextAlignment.CapitalLeft).Top(40, 26).Do(Beside),
            Row(44,
                Gain("icons/coin", args.wonCoins, label => it.coinsText = label),
                Gain("icons/token", args.wonTokens, label => it.tokensText = label)).Top(80, 74).Do(Beside).Do(ToTheLeft)
                .With<CanvasGroup>().Out<CanvasGroup>(group => it.gains = group),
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

    /// <summary>The chest is still closed.</summary>
    public void Init() => gains.Alpha = 0;

    public void ShowCurrencyPanel()
    {
        chest.Sprite = Sprites.Get(openChest);
        chest.Transform.TweenPunchScale(new Vector3(0.16f, 0.16f, 0), 0.5, vibrations: 6);
        gains.TweenFade(1, 0.2);
        FXController.Instance?.PlaySound(SoundId.unlockSound);
    }

    public Tween Fill(long coins, long tokens)
    {
        if (coins > 0)
            FXController.Instance?.PlaySound(SoundId.coinSound);
        if (tokens > 0)
            FXController.Instance?.PlaySound(SoundId.tokenSound, 0.3f);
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
