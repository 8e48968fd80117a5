using Harbinet.Players;
using Harbinet.Zivazo.Core.DataModel;

namespace ZivazoV2;

/// <summary>A contract in the table's words.</summary>
/// <param name="Value">What was bid; in the classic mode, where nothing is, the trump's name.</param>
/// <param name="Factor">2 when coinched, 4 when surcoinched.</param>
public sealed record ShownContract(string Taker, bool IsOurs, string Picture, string Value, int Factor = 1)
{
    public static string NameOf(SuitType trump) => $"suit_{CardPictures.SuitKey(trump)}".GetLocalization();

    public static ShownContract Of(Contract contract, GameMode mode, string taker, bool isOurs) => new(
        taker,
        isOurs,
        ContractPictures.Of(contract.Trump, contract.AllTrump, contract.NoTrump),
        mode == GameMode.Coinche ? BiddingPanel.NameOf((TargetScoreZivazoCoinche)contract.TargetScore) : NameOf(contract.Trump),
        contract.ReDouble ? 4 : contract.Double ? 2 : 1);
}

/// <summary>The running contract at a glance, in the colour of the team that has to make it.</summary>
public sealed class ContractPlate : WindowFollower
{
    public static readonly Vector2 Size = new(356, 132);

    public TableLayout Layout { get; set; } = null!;

    public ShownContract? Contract { get; private set; }

    public static Element Face(ShownContract contract) => TeamPanel(contract.IsOurs,
        Picture("ui/score-medal").Size(108, 108).At(new Vector2(0, 0.5f), 66, 3).Containing(Icon(contract.Picture, 62)),
        WhiteText(contract.Taker, 33, FontWeight.Bold).Verbatim().Fill(132, 84, 22, 10).Named("contract-taker"),
        WhiteText(contract.Value, 60).Fill(132, 20, 22, 46).Named("contract-value").Out<TextLabel>(static label => label.MinSize = 30),
        contract.Factor == 1 ? Area() : Coinched(contract.Factor)).Size(Size.X, Size.Y).Named("contract");

    public void Show(ShownContract? contract)
    {
        Contract = contract;
        Transform.Clear();
        if (contract is not null)
            Face(contract)(Transform).Transform.TweenPunchScale(new Vector3(0.1f, 0.1f, 0), 0.35f);
    }

    public override void FindPlace()
    {
        var (middle, scale) = Layout.Contract;
        (RectTransform.AnchoredPosition, RectTransform.LocalScale) = (middle, new Vector3(scale, scale, 1));
    }

    static Element Coinched(int factor) =>
        Picture("ui/pill-sun").Size(296, 54).At(new Vector2(0.5f, 0), 0, -10).Named("contract-coinche").Containing(
            Text($"{(factor == 4 ? "table_surcoinche" : "table_coinche").GetLocalization()} ×{factor}", 34, Theme.OnSun,
                FontWeight.ExtraBold).Fill(16, 4, 16, 0));
}
