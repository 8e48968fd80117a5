using static Harbinet.FoundationEngine.CoreEngineFormatter;

namespace Zivazo;

/// <summary>When the match is found, what it adds flies into the waiting room's safe.</summary>
public sealed class WaitingRoomSafeAnimation : Component
{
    const int Icons = 6;
    const float CoinsShare = 0.7f;

    public BarFillerV2 safeSlider = null!;
    public TextLabel safeCoinsText = null!;

    /// <summary>Holds the flying icons, and starts them whenever it is shown.</summary>
    public SceneObject coinsSafe = null!;

    public float safePopDuration = 0.6f;
    public Image[] coinsImages = [];
    public Sprite coinsSprite = Sprites.Get("icons/coin"), tokenSpite = Sprites.Get("icons/token");

    /// <summary>Stands on the safe that they fly to.</summary>
    public static Element Build() => Point().Named("safe-gains").With<WaitingRoomSafeAnimation>(static it =>
    {
        it.coinsSafe = Area([.. Enumerable.Range(0, Icons).Select(static _ => Icon("icons/coin", 56))]).Hidden()(it.Transform);
        it.coinsImages = [.. it.coinsSafe.GetComponentsInChildren<Image>(includeInactive: true)];
    });

    public void OnMatchFound(GameTable table)
    {
        var safe = ServiceLocator.SafeDataModel;
        var share = safe.GetStartMatchSafeContribution(table);
        var (coins, tokens) = (AmountOf(Consts.CurrencyCoins), AmountOf(Consts.CurrencyTokens));
        FillCoinsOrTokens(coins, tokens);
        if (!(coins > 0 && safe.AccumulatedCoins < safe.MaxCoins) && !(tokens > 0 && safe.AccumulatedTokens < safe.MaxTokens))
            return;
        Tweens.Kill(safeSlider);
        Tweens.Kill(safeCoinsText);
        var (from, to) = (safe.AccumulatedCoins, Math.Min(coins + safe.AccumulatedCoins, safe.MaxCoins));
        safeCoinsText.TweenNumber(from, to, 0.5, static held => $"{FormatNumber(held)} <sprite name=\"coins\">")
            .SetEase(Ease.Linear).SetDelay(0.5);
        safeSlider.UpdateGraphic(from, safe.MaxCoins);
        Tweens.To(() => safeSlider.CurrentValue, value => safeSlider.CurrentValue = value, to, safePopDuration).SetEase(Ease.OutBack)
            .SetDelay(0.5).SetTarget(safeSlider).OnStart(ShowCoins);

        long AmountOf(string currency) => Array.Find(share, gain => gain.id.Contains(currency, StringComparison.Ordinal))?.amount ?? 0;
    }

    public void FillCoinsOrTokens(long coins, long tokens)
    {
        foreach (var image in coinsImages)
            image.Sprite = coins > 0 && (tokens <= 0 || Chance.Between(0, 1) <= CoinsShare) ? coinsSprite : tokenSpite;
    }

    public void ShowCoins()
    {
        coinsSafe.SetActive(true);
        foreach (var (index, image) in coinsImages.Index())
        {
            var icon = image.RectTransform;
            icon.AnchoredPosition = new Vector2(Chance.Between(60, 420), Chance.Between(180, 320));
            icon.TweenAnchorPosition(Vector2.Zero, 0.45).SetEase(Ease.InQuad).SetDelay(0.07 * index)
                .OnComplete(() => image.Enabled = false);
        }
    }
}
