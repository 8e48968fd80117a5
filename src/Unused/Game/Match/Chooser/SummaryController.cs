using System.Collections;
using Harbinet.Economy;
using static Harbinet.FoundationEngine.CoreEngineFormatter;

namespace Zivazo;

/// <summary>Lets gained coins, tokens and experience swell into view one after the other, each time it is shown.</summary>
public sealed class SummaryController : Component
{
    const double fadeDuration = 0.35;
    const float deltaScale = 0.5f;

    static readonly (CurrencyType Type, string Icon)[] Shown =
        [(CurrencyType.Coins, "icons/coin"), (CurrencyType.Tokens, "icons/token"), (CurrencyType.XP, "icons/xp")];

    readonly List<CanvasGroup> canvasGroups = [];
    Action? afterSummaryShown;

    public static Element Build() => Row(Theme.GroupGap).Named("summary").With<SummaryController>();

    /// <param name="callback">Called when the summary is put away.</param>
    public void Prepare(IReadOnlyList<Currency> currencies, Action? callback = null)
    {
        afterSummaryShown = callback ?? afterSummaryShown;
        Transform.Clear();
        canvasGroups.Clear();
        foreach (var (type, icon) in Shown)
            if (currencies.LastOrDefault(currency => currency.type == type) is { } gain)
                IconAndText(icon, 60, null, Text(FormatNumber(gain.value), Theme.ValueText, weight: FontWeight.ExtraBold))
                    .With<CanvasGroup>(static group => group.Alpha = 0).Out<CanvasGroup>(canvasGroups.Add)(Transform);
    }

    protected override void OnEnable() => StartRoutine(ShowOneByOne());

    protected override void OnDisable() => afterSummaryShown?.Invoke();

    IEnumerator ShowOneByOne()
    {
        // Whoever shows it may prepare it in the same frame.
        yield return null;
        foreach (var group in canvasGroups.ToArray())
        {
            group.TweenFade(1, fadeDuration);
            yield return group.Transform.TweenScale(new Vector3(1 + deltaScale, 1 + deltaScale, 1), fadeDuration)
                .SetLoops(2, LoopType.Yoyo);
        }
    }
}
