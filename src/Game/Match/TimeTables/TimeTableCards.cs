using BalloonSystem;
using Harbinet.Economy;
using Harbinet.Home;

namespace Zivazo;

/// <summary>What the packs of time tables can name.</summary>
static class TimeTableCards
{
    [SceneTemplate("time-table-card")]
    static Element Plain() =>
        TableCard.Build<ChooseTimeTableButtonController, TimeTableVisualHandler, ChooseTimeTableButtonChestHandler>(
            "teal", onPicture: Times);

    [SceneTemplate("time-table-card-elite")]
    static Element Elite() =>
        TableCard.Build<ChooseTimeTableEliteButtonController, EliteTimeTableVisualHandler, ChooseTimeTableButtonChestHandler>(
            "teal", onPicture: Times);

    [SceneTemplate("time-table-sign")]
    static Element Sign() => Icon("icons/hourglass", 130);

    static Element Times(ChooseTimeTableButtonController button, TimeTableVisualHandler visual) => Area(
        TimerPill(330).At(new Vector2(0.5f, 1), 0, -60).Out<TimerController>(timer =>
        {
            visual.timerController = timer;
            timer.OnEndTimer.AddListener(button.ReloadChooseTable);
        }),
        Pill("dark", WhiteText("", Theme.BodyText).Named("matches-left").Out<TextLabel>(built => visual.matchLimitText = built))
            .Size(360, 58).At(new Vector2(0.5f, 1), 0, -124).Do(built => visual.matchLimit = built));
}

/// <summary>The card of a time table. When its time is up, it asks the chooser for a new list.</summary>
public class ChooseTimeTableButtonController : ChooseTableButtonController
{
    public static GameEvent<ChooseTableButtonController> OnTimeTableReload => ServiceLocator.Kept<GameEvent<ChooseTableButtonController>>();

    public void ReloadChooseTable() => OnTimeTableReload.RaiseEvent(this);

    public override void OnButtonLockedClicked()
    {
        if (Table.HasStateFeature(TableStateFeature.MatchLimitLocked))
            ToastManager.ShowLocalized("no_matches_left", ToastType.Info);
    }
}

/// <summary>The card of a time table that is shown before it opens, or to players who may not play there yet.</summary>
public sealed class ChooseTimeTableEliteButtonController : ChooseTimeTableButtonController
{
    public override void OnButtonLockedClicked()
    {
        if (Table.HasStateFeature(TableStateFeature.GradeLocked))
            ToastManager.ShowLocalized("elite_table_info_block", ToastType.Info);
        else if (Table.HasStateFeature(TableStateFeature.TimeLocked) && visualHandler is TimeTableVisualHandler visual)
            ToastManager.Show(
                "elite_table_automatically_unlock".GetLocalization(visual.timerController.GetFormattedText().TrimEnd()), ToastType.Info);
        else
            base.OnButtonLockedClicked();
    }
}

public sealed class ChooseTimeTableButtonChestHandler : ChooseTableButtonChestHandler
{
    public override void ShowBalloon() =>
        BalloonManager.Show(
            new(balloonTransform, "time_table_chest_description".GetLocalization(MissingScore), new PrizeContainer(PrizeInfo!.Rewards), 500)
            {
                Offset = new Vector2(0, 50),
                ForceInLinePrizes = true,
                ClosureType = ClosureType.FromAnyInput | ClosureType.Automatic,
            });
}
