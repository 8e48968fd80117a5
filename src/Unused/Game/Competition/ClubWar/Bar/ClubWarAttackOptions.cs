using Harbinet.TowerClubWar.Server;

namespace Harbinet.ClubWarTower;

/// <summary>A paper in the middle of the screen, with a row for each option.</summary>
static class AttackOptionsPaper
{
    public static Element Build<T>(Action<T, Transform> takeRows, params Element[] rows)
        where T : ClubWarAttackOptionsControllerBase, new() => Driven<T>(list => Area(
            Fill(Theme.Scrim.WithAlpha(0.6f)).Blocking(),
            PopupPanel("tcw_tutorial_attack".GetLocalization(), list.Close, false,
                Column(Theme.ButtonGap, rows).Fill(48, 56, 48, 104).Do(built => takeRows(list, built.Transform)))
                .Size(900, 640).At(new Vector2(0.5f))).Hidden().Do(built => list.container = built));
}

/// <summary>As many options as the war's settings have.</summary>
public sealed class ClubWarAttackOptionsController : ClubWarAttackOptionsControllerBase
{
    public Element buttonTemplate = ClubWarAttackOptionButton.Build();
    public Transform buttonContainer = null!;

    public static Element Build() =>
        AttackOptionsPaper.Build<ClubWarAttackOptionsController>(static (list, rows) => list.buttonContainer = rows);

    public override void Open(Action<TowerClubWarAttackOption> onClickAction)
    {
        container.SetActive(true);
        buttonContainer.Clear();
        foreach (var option in Getter.GetAttackOptions)
            buttonTemplate(buttonContainer)
                .GetComponent<ClubWarAttackOptionButtonBase>()!.Initialize(Getter.ClubWarTable, option, onClickAction);
    }

    public override void Close()
    {
        buttonContainer.Clear();
        container.SetActive(false);
    }
}

/// <summary>A fixed row of options, the weakest first.</summary>
public sealed class ClubWarFixedAttackOptionsController : ClubWarAttackOptionsControllerBase
{
    const int Options = 3;

    public ClubWarAttackOptionButtonBase[] attackOptionsButtons = [];

    public static Element Build() => AttackOptionsPaper.Build<ClubWarFixedAttackOptionsController>(
        static (list, rows) =>
            list.attackOptionsButtons = [.. rows.SceneObject.GetComponentsInChildren<ClubWarAttackOptionButtonBase>(includeInactive: true)],
        [.. Enumerable.Range(0, Options).Select(static _ => ClubWarFixedAttackOptionButton.Build())]);

    public override void Open(Action<TowerClubWarAttackOption> onClickAction)
    {
        container.SetActive(true);
        var options = Getter.GetAttackOptions.OrderBy(static option => option.Multiplier).ToArray();
        foreach (var (index, button) in attackOptionsButtons.Index())
            if (button.IsPresent())
                button.Initialize(Getter.ClubWarTable, options.ElementAtOrDefault(index), onClickAction);
    }

    public override void Close() => container.SetActive(false);
}
