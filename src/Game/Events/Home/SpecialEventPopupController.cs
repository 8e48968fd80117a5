using Harbinet.Home;

namespace Harbinet.Events;

/// <summary>What "EventStartInfoPopup" shows. Other features may open it with texts of their own.</summary>
public sealed class SpecialEventPopupContext(
    string descriptionLocKey, Sprite? sprite, Action onClickCallback, string titleLocKey, string buttonLocKey, bool isNavigableBack)
    : ISceneContext
{
    public string DescriptionLocKey => descriptionLocKey;

    public Sprite? Sprite => sprite;

    public Action OnClickCallback => onClickCallback;

    public string TitleLocKey => titleLocKey;

    public string ButtonLocKey => buttonLocKey;

    /// <summary>Otherwise only the button leads on.</summary>
    public bool IsNavigableBack => isNavigableBack;
}

public sealed class SpecialEventPopupController : PopupSceneController
{
    public const string SceneName = "EventStartInfoPopup";

    public TextLabel descriptionText = null!, titleText = null!, buttonText = null!;
    public Image image = null!;
    public Button button = null!;
    public SceneObject backButton = null!;

    bool _isNavigableBack = true;

    public SpecialEventPopupController() => backBehaviour = BackBehaviour.Custom;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        if (context is not SpecialEventPopupContext told)
            return;
        _isNavigableBack = told.IsNavigableBack;
        descriptionText.Text = told.DescriptionLocKey.GetLocalization();
        (titleText.Text, buttonText.Text) = (told.TitleLocKey.GetLocalization(), told.ButtonLocKey.GetLocalization());
        image.Sprite = told.Sprite;
        if (told.Sprite is { Rect: var picture })
            image.RectTransform.SizeDelta =
                image.RectTransform.SizeDelta with { X = image.RectTransform.Height * picture.Width / picture.Height };
        backButton.SetActive(told.IsNavigableBack);
        button.OnClick.RemoveAllListeners();
        button.OnClick.AddListener(told.OnClickCallback);
    }

    public override BackButtonData GetBackCustomData() =>
        new(_isNavigableBack ? BackBehaviour.Default : BackBehaviour.Blocked, HomePanelController.SceneName);
}
