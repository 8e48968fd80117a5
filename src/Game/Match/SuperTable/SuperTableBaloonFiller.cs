using Harbinet.Home;
using static Harbinet.FoundationEngine.CoreEngineFormatter;

namespace Zivazo;

/// <summary>The balloon that tells what the super table's chest holds.</summary>
public sealed class SuperTableBaloonFiller : Component
{
    const double PopTime = 0.45;
    const double ShowTime = 5;

    Tween? fade;

    /// <summary>A prize that text can show, and what players call it.</summary>
    public sealed record MappedRichTextIcons(int Index, string Shortcode, string DisplayName);

    /// <summary>Upright the chest stands left of it, across below it.</summary>
    public static Element Build() =>
        Balloon("left", false, Text("", 34, weight: FontWeight.ExtraBold))
            .Containing(Picture("ui/balloon-tail-down").Named("Tail down").At(new Vector2(0.5f, 0), 0, 5).Hidden())
            .Shaped(Speech.PointLeftOrDown).Size(330, 84).Scaled(0).Named("chest-contents").With<SuperTableBaloonFiller>();

    /// <summary>Tokens first, then coins, then whatever else has an icon.</summary>
    public void Initialize(RewardAmount[] rewards)
    {
        string[] first = [Consts.CurrencyTokens, Consts.CurrencyCoins];
        GetComponentInChildren<TextLabel>(includeInactive: true)!.Text = string.Join("   ", rewards
            .Where(reward => reward.amount > 0 && Consts.CurrencyToIconMap.ContainsKey(reward.id))
            .OrderBy(reward => (uint)Array.IndexOf(first, reward.id))
            .Select(reward => $"{Consts.CurrencyToIconMap[reward.id]} {FormatNumber(reward.amount)}"));
    }

    public void InfoPrizeClick()
    {
        if (fade is { IsActive: true })
            return;
        fade = new Sequence().Append(Transform.TweenScale(Vector3.One, PopTime).SetEase(Ease.OutBack))
            .Insert(ShowTime, Transform.TweenScale(Vector3.Zero, PopTime).SetEase(Ease.InBack)).SetTarget(this);
    }
}
