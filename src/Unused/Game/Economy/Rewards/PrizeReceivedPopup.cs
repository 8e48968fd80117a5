namespace Harbinet.Economy;

/// <summary>The three texts are localization keys.</summary>
public sealed record PrizeReceivedPopupDataContext(
    string titleKey, string descriptionKey, string confirmButtonKey = "confirm", string? prizeToRedeem = null, Action? confirmAction = null)
    : ISceneContext;

/// <summary>Tells of a prize, and stays until the player has taken note of it.</summary>
public sealed class PrizeReceivedPopupController : PopupSceneController
{
    public TextLabel title = null!;
    public TextLabel description = null!;
    public TextLabel confirm = null!;
    public Button confirmBtn = null!;

    PrizeReceivedPopupDataContext? prize;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        prize = context as PrizeReceivedPopupDataContext;
        confirmBtn.Interactable = prize is not null;
        if (prize is null)
        {
            Close();
            return;
        }

        (title.Text, description.Text) = (prize.titleKey.GetLocalization(), prize.descriptionKey.GetLocalization());
        confirm.Text = prize.confirmButtonKey.GetLocalization();
    }

    public override BackButtonData GetBackCustomData() =>
        new(confirmBtn.Interactable ? BackBehaviour.Blocked : BackBehaviour.Default, "HomePanel");

    public void Confirm()
    {
        confirmBtn.Interactable = false;
        Close();
        prize?.confirmAction?.Invoke();
    }
}

[Scene("PrizeReceivedPopup")]
sealed class PrizeReceivedScene : PopupScene<PrizeReceivedPopupController>
{
    protected override PopupShape? Shape => NoticeShape;

    protected override void SetUp(PrizeReceivedPopupController popup) => popup.backBehaviour = BackBehaviour.Custom;

    protected override Element Content(PrizeReceivedPopupController popup) => PrizeNotice.Of("", close: null,
        PrizeNotice.Lit("chests/gift-medium-open"),
        NoticeText("").Out<TextLabel>(it => popup.description = it),
        SunButton("", popup.Confirm).Named("confirm").Out<Button>(it => popup.confirmBtn = it).Out<TextLabel>(it => popup.confirm = it)
    ).Do(built => popup.title = built.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!);
}
