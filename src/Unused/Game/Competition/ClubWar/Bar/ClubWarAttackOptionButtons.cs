using Harbinet.Store.Backend;
using Harbinet.TowerClubWar.Server;
using Harbinet.Zivazo.InsufficientFunds;

namespace Harbinet.ClubWarTower;

/// <summary>One way to attack, with what it costs together with a seat at the war's table.</summary>
public abstract class ClubWarAttackOptionButtonBase : Component
{
    public TextLabel attackButtonText = null!;
    public Button attackButton = null!;
    public SceneObject insufficientCouponText = null!;
    public CanvasGroup group = null!;

    Action<TowerClubWarAttackOption>? _onButtonClickedAction;

    public TowerClubWarAttackOption? AttackOption { get; private set; }

    /// <param name="table">Where the battle is fought.</param>
    public virtual void Initialize(GameTable? table, TowerClubWarAttackOption? option, Action<TowerClubWarAttackOption> chosen)
    {
        if (option is null)
        {
            Destroy(SceneObject);
            return;
        }

        (AttackOption, _onButtonClickedAction) = (option, chosen);
        // The seat's price first, so that all options name their currencies in one order.
        var total = table?.AllCosts.AddAmounts(option.AttackCost) ?? option.AttackCost;
        attackButtonText.Text = total.ToValueIconString(" ");
        var isEnough = FundsController.CheckEnough(total);
        attackButton.Interactable = group.Interactable = isEnough;
        group.Alpha = isEnough ? 1 : 0.5f;
        insufficientCouponText.SetActive(!isEnough);
    }

    public void OnButtonClicked()
    {
        if (AttackOption is { } option)
            _onButtonClickedAction?.Invoke(option);
    }

    /// <summary>A row on paper: the words of the option at the left, its price as the button at the right.</summary>
    protected static Element Build<T>(Func<T, Element> words) where T : ClubWarAttackOptionButtonBase, new() => Driven<T>(option => Area(
            Picture("ui/well").Fill(),
            words(option).Fill(28, 8, 330, 8),
            TealButton("", option.OnButtonClicked, size: 36).Size(290, 88).At(new Vector2(1, 0.5f), -166).Named("battle").OnlyByClick()
                .Out<Button>(button => option.attackButton = button).Out<TextLabel>(text => option.attackButtonText = text),
            Text("cw_not_enough".GetLocalization(), Theme.SmallestText, Theme.Coral).Size(290, 30).At(new Vector2(1, 0), -166, 14).Hidden()
                .Do(built => option.insufficientCouponText = built)))
        .Layout(height: 124).Do(static built => built.GetComponent<T>()!.group = built.AddComponent<CanvasGroup>());
}

/// <summary>An attack that multiplies what its battle brings.</summary>
public sealed class ClubWarAttackOptionButton : ClubWarAttackOptionButtonBase
{
    const string SwordsTextKey = "cw_multiplier_swords";

    public TextLabel multiplier = null!, swordsText = null!;
    public SceneObject circle = null!, normalText = null!;

    public static Element Build() => Build<ClubWarAttackOptionButton>(static option => Area(
        Picture("ui/round-coral").Size(84, 90).At(new Vector2(0, 0.5f), 44).Do(built => option.circle = built).Containing(
            WhiteText("", 36).Fill(6, 10, 6, 0).Out<TextLabel>(text => option.multiplier = text)),
        Icon("icons/war-sword", 76).At(new Vector2(0, 0.5f), 44).Do(built => option.normalText = built),
        Text("", 32, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft)
            .Fill(104).Out<TextLabel>(text => option.swordsText = text)));

    public override void Initialize(GameTable? table, TowerClubWarAttackOption? option, Action<TowerClubWarAttackOption> chosen)
    {
        base.Initialize(table, option, chosen);
        if (option is null)
            return;
        normalText.SetActive(option.Multiplier == 1);
        circle.SetActive(option.Multiplier != 1);
        multiplier.Text = "x{0}".FillIn("", option.Multiplier);
        swordsText.Text = SwordsTextKey.GetLocalization(option.MinSwords, option.MaxSwords);
    }
}

/// <summary>An attack whose battle always brings the same.</summary>
public sealed class ClubWarFixedAttackOptionButton : ClubWarAttackOptionButtonBase
{
    public TextLabel swordAmount = null!;

    public static Element Build() => Build<ClubWarFixedAttackOptionButton>(static option => Row(12,
        Icon("icons/war-sword", 76),
        Text("", 48, weight: FontWeight.ExtraBold).Out<TextLabel>(text => option.swordAmount = text)));

    public override void Initialize(GameTable? table, TowerClubWarAttackOption? option, Action<TowerClubWarAttackOption> chosen)
    {
        base.Initialize(table, option, chosen);
        if (option is not null)
            swordAmount.Text = $"{option.MinSwords}";
    }
}
