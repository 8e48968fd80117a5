namespace Harbinet.Home;

/// <summary>A question with two buttons, or a notice with one. What they do is the caller's business.</summary>
public sealed class GenericPopupController : PopupSceneController
{
    public PhraseLocalizationRichTextUI title = null!, description = null!, positiveLoc = null!, negativeLoc = null!;
    public Button negativeBtn = null!;

    GenericPopupDataContext? data;

    public override void SetContext(ISceneContext? context)
    {
        base.SetContext(context);
        data = context as GenericPopupDataContext;
        if (data is null)
        {
            Close();
            return;
        }

        title.SetAndUpdate(data.titleKey ?? "");
        description.SetAndUpdate(data.descriptionKey ?? "");
        positiveLoc.SetAndUpdate(data.positiveButtonKey);
        negativeLoc.SetAndUpdate(data.negativeButtonKey);
        negativeBtn.SceneObject.SetActive(data.hasNegativeButton);
    }

    public void OnPositive() => data?.positiveAction?.Invoke();

    public void OnNegative() => data?.negativeAction?.Invoke();
}

[Scene(SceneName)]
sealed class GenericPopupScene : PopupScene<GenericPopupController>
{
    public const string SceneName = "GenericPopup";

    protected override PopupShape? Shape => PopupShape.OfHeight(560);

    protected override Element Content(GenericPopupController popup) => PopupPanel("", null, false,
        NoticeText("").Fill(72, 204, 72, 104).Phrased(label => popup.description = label),
        WideRow(Theme.ButtonGap,
            CreamButton("", popup.OnNegative).Named("negative").Layout(0, flexibleWidth: 1).Phrased(label => popup.negativeLoc = label)
                .Out<Button>(button => popup.negativeBtn = button),
            SunButton("", popup.OnPositive).Named("positive").Layout(0, flexibleWidth: 1).Phrased(label => popup.positiveLoc = label)
        ).Bottom(126, 52, 56)).Titled(label => popup.title = label);
}

static class PhrasedElements
{
    /// <summary>Hands out the element's first text as a label that is given keys.</summary>
    public static Element Phrased(this Element element, Action<PhraseLocalizationRichTextUI> take) =>
        element.Out<TextLabel>(label => take(label.SceneObject.AddComponent<PhraseLocalizationRichTextUI>()));

    /// <summary>The same for the title of a popup's panel.</summary>
    public static Element Titled(this Element panel, Action<PhraseLocalizationRichTextUI> take) => panel.Do(built =>
        take(built.Find("title")!.GetComponentInChildren<TextLabel>(includeInactive: true)!.SceneObject
            .AddComponent<PhraseLocalizationRichTextUI>()));
}
