using System.Text.RegularExpressions;
using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Sorvel.Clubs;

namespace Harbinet.Club;

/// <summary>The daily message. The owner and the co-leaders write it here.</summary>
public sealed partial class ClubDailyMessagePopupController : PopupSceneController
{
    public const string SceneName = "ClubDailyMessagePopup";

    public SceneObject input = null!, buttons = null!;
    public Button cancelButton = null!, editSaveButton = null!;
    public InputField inputField = null!;
    public TextLabel editSaveText = null!, message = null!;
    public CanvasGroup confirmationPopup = null!;
    public RectTransform confirmationPanel = null!;
    public Ease upCurve = Ease.OutCubic, downCurve = Ease.InCubic;

    string currentMessage = "";
    bool canSaveMessage, insideInitialization;

    public static bool CanEdit => Clubs.clubData?.CanEditDailyMessage(ServiceLocator.UserId ?? "") == true;

    static ClubManager Clubs => ServiceLocator.ClubManager;

    public void OnMessageUpdated(string text)
    {
        if (insideInitialization)
            return;
        (currentMessage, canSaveMessage) = (text, true);
        cancelButton.Interactable = editSaveButton.Interactable = true;
        editSaveText.Text = "confirm".GetLocalization();
    }

    public void UpdateClubMessage()
    {
        if (canSaveMessage)
            Clubs.UpdateDailyMessage(cleanForJSON(inputField.Text), OnAnswer);
        else
            inputField.Select();
    }

    /// <summary>Asks before the message goes.</summary>
    public void CancelEverything()
    {
        confirmationPopup.SceneObject.SetActive(true);
        (confirmationPopup.Alpha, confirmationPopup.Interactable, confirmationPanel.LocalScale) = (0, true, Vector3.One);
        confirmationPanel.TweenPunchScale(new Vector3(0.06f), 0.32, vibrations: 0, elasticity: 0).SetEase(upCurve);
        confirmationPopup.TweenFade(1, 0.32).SetEase(upCurve);
    }

    public void OnCancelPressed()
    {
        confirmationPopup.Interactable = false;
        confirmationPanel.TweenScale(0, 0.2).SetEase(downCurve);
        confirmationPopup.TweenFade(0, 0.15).SetEase(downCurve).OnComplete(() => confirmationPopup.SceneObject.SetActive(false));
    }

    public void OnConfirmPressed() => Clubs.UpdateDailyMessage("", OnAnswer);

    /// <summary>Without markup, and empty when nothing is left to read.</summary>
    public static string cleanForJSON(string? s) => string.IsNullOrWhiteSpace(s) ? "" : Markup().Replace(s, "");

    protected override void OnStart()
    {
        insideInitialization = true;
        var (canEdit, hasMessage) = (CanEdit, Clubs.clubData?.message is { Length: > 0 });
        currentMessage = Clubs.DailyMessage ?? "";
        editSaveText.Text = (hasMessage ? "club_daily_message_edit" : "confirm").GetLocalization();
        buttons.SetActive(canEdit);
        cancelButton.Interactable = editSaveButton.Interactable = hasMessage;
        message.SceneObject.SetActive(!canEdit);
        message.Text = currentMessage;
        input.SetActive(canEdit);
        inputField.Text = currentMessage;
        inputField.OnValueChanged.AddListener(OnMessageUpdated);
        Preferences.SetString(ClubDailyMessageContainer.ReadKey, Clubs.clubData?.messageWrittenDate ?? "");
        ServiceLocator.ClubReloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubNotification);
        insideInitialization = false;
        inputField.KeepTyped();
    }

    [GeneratedRegex("<[^>]*>")]
    private static partial Regex Markup();

    void OnAnswer(ClubsOperationResponse answer)
    {
        if (answer.OperationCompleted)
        {
            ServiceLocator.Analytics.SendEvent(ClubBulletinpost.Instance, Feature.Social);
            Clubs.ReloadAfterClubOperation(answer);
            Preferences.SetString(ClubDailyMessageContainer.ReadKey, Clubs.clubData?.messageWrittenDate ?? "");
            ServiceLocator.ClubReloadEvent.RaiseEvent(ClubReloadEvent.Type.ClubNotification);
        }
        else
        {
            ClubManager.Explain(answer);
            Log.Error($"Message updated failed with code: {answer.ErrorCode}, and message: {answer.Error?.message}");
        }

        // What the club doesn't take stays here to be written otherwise.
        if (answer.OperationCompleted && this.IsPresent())
            ServiceLocator.NavigationSystem.EnqueueNavigationBack();
    }
}
