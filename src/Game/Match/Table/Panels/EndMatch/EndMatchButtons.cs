using System.Numerics;
using Harbinet.Engine;
using Harbinet.Ui.Kit;
using Zivazo;
using static Harbinet.Ui.Kit.Kit;
using static Zivazo.TagMultiplierExtensions;

namespace ZivazoV2;

/// <summary>The ways on from the end of a match: back to the lobby, or the next match against the same players.</summary>
public sealed class EndMatchButtons : Component
{
    const double PopTime = 0.3;

    TextLabel? rematchText;
    string rematch = "";

    /// <param name="answer">Closes the panel and does what was chosen, once.</param>
    public static Element Build(EndMatchPanelArgs args, Action<Action?> answer, Action<EndMatchButtons> take) => parent =>
    {
        var buttons = new List<Element>();
        if (args.hideNewGame)
        {
            buttons.Add(SunButton("continue".GetLocalization(), () => answer(args.continueAction ?? args.backAction), size: Theme.MainButtonText).Named("continue"));
        }
        else if (!args.hideBack)
        {
            buttons.Add(CreamButton("lobby".GetLocalization(), () => answer(args.backAction), "glyphs/home").Named("lobby").Layout(flexibleWidth: 2));
        }

        var built = WideRow(Theme.ButtonGap, [.. buttons]).Named("buttons")(parent);
        take(built.AddComponent<EndMatchButtons>(it =>
        {
            if (args.hideNewGame)
                return;
            it.rematch = (string.IsNullOrEmpty(args.buttonKeyOverride) ? "newMatch" : args.buttonKeyOverride).GetLocalization();
            SunButton(it.rematch, Rematch, "glyphs/refresh", Theme.MainButtonText).Named("rematch")
                .Out<TextLabel>(label => it.rematchText = label).Layout(flexibleWidth: 3)(built.Transform);
        }));
        return built;

        void Rematch()
        {
            if (args.canAffordRematch)
                answer(() => args.newGameAction?.Invoke(MultiplierType.NoMultiplier));
            else
                ToastManager.ShowLocalized("match_cant_rematch", ToastType.Info, 3.5f);
        }
    };

    public void Init() => SceneObject.SetActive(false);

    public void Fill()
    {
        SceneObject.SetActive(true);
        Transform.LocalScale = new Vector3(0.6f, 0.6f, 1);
        Transform.TweenScale(Vector3.One, PopTime).SetEase(Ease.OutBack);
    }

    /// <summary>The next match begins by itself when no seconds are left.</summary>
    public void SetCountdown(int seconds)
    {
        if (rematchText is not null)
            rematchText.Text = $"{rematch}  <alpha=#99>{seconds}";
    }
}
