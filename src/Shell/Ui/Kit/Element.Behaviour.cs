namespace Harbinet.Ui;

/// <summary>Adjustments that make an element do something.</summary>
public static class ElementBehaviourExtension
{
    /// <summary>The pointer stops at this picture.</summary>
    public static Element Blocking(this Element element) => element.Do(built =>
        (built.GetComponent<Image>() ?? built.AddComponent<Image>(static unseen => unseen.Color = Color.Clear)).RaycastTarget = true);

    /// <summary>Makes a button of any element. Its child called "Face", if it has one, gives way under the pointer.</summary>
    /// <param name="hitsItself">False when only a child takes the pointer, such as a face that slides away.</param>
    public static Element Pressable(this Element element, Action? pressed = null, bool hitsItself = true) =>
        (hitsItself ? element.Blocking() : element).Do(built =>
        {
            var button = built.AddComponent<Button>(static it => (it.Transition, it.IsTabStop) = (SelectableTransition.None, true));
            built.AddComponent<UIAudioButton>();
            if (pressed is not null)
                button.OnClick.AddListener(pressed);
            if (built.Transform.Find("Face") is { } face)
                built.AddComponent<PressedScale>(it => it.Face = face);
        });

    /// <summary>The same, with a press that goes to one of the element's own components.</summary>
    public static Element Pressable<T>(this Element element, Action<T> pressed) where T : Component =>
        element.Pressable().Do(built => built.GetComponent<Button>()!.OnClick.AddListener(() => pressed(built.GetComponent<T>()!)));

    /// <summary>Makes adjustments to an object that is built already.</summary>
    public static void Adjust(this SceneObject built, Func<Element, Element> adjustments) => adjustments(_ => built)(built.Transform);

    /// <summary>Makes a button the main action of its screen, which Enter presses.</summary>
    public static Element OnEnter(this Element button) => button.Out<Button>(static it => it.IsMainAction = true);

    /// <summary>Enter never presses this button: for whatever buys something or gives up a match.</summary>
    public static Element OnlyByClick(this Element button) => button.Out<Button>(static it => it.IsMainAction = false);

    /// <summary>For a button as large as a screen or a card: it takes clicks, but doesn't light up under the pointer.</summary>
    public static Element AsGround(this Element button) => button.Out<Button>(static it => it.IsGround = true);

    /// <summary>For a menu that shows while it is open. Escape closes it, and not yet its screen.</summary>
    /// <param name="isOpen">False from the moment when it begins to close.</param>
    public static Element ClosedByEscape(this Element menu, Func<bool> isOpen, Action close) =>
        menu.With<OpenMenu>(it => (it.isOpen, it.close) = (isOpen, close));

    /// <summary>
    /// For a button whose second press would undo the first, go a step further, or meet the next one of a list whose rows have moved up:
    /// a double click presses it once.
    /// </summary>
    public static Element AsSwitch(this Element button) => button.Out<Button>(static it => it.IsSwitch = true);

    /// <summary>Sets the element up for the window's shape, now and whenever that changes. The flag says that it lies across.</summary>
    public static Element Shaped(this Element element, Action<RectTransform, bool> shape) =>
        element.With<Shaper>(shaper => shaper.Shape = shape);

    /// <summary>Gives a text the phrase of this key, also when the language changes while it is shown.</summary>
    public static Element Phrase(this Element text, string key) => text.With<PhraseLocalizationRichTextUI>(label => label.PhraseName = key);

    public static Element Mirrored(this Element element) =>
        element.Do(built => built.Transform.LocalScale *= new Vector3(-1, 1, 1));

    /// <summary>Takes all children away; layouts close up at once.</summary>
    public static void Clear(this Transform parent)
    {
        foreach (var child in parent.Children.ToArray())
        {
            child.SceneObject.SetActive(false);
            EngineObject.Destroy(child.SceneObject);
        }
    }
}

/// <summary>Hears of the window for as long as it exists: what it hides in one shape has to come back in the other.</summary>
public sealed class Shaper : WindowFollower
{
    public Action<RectTransform, bool> Shape { get; set; } = null!;

    public override void FindPlace() => Shape(RectTransform, ScreenShape.IsLandscape);

    protected override void OnWakeUp() => Screen.Resized += FindPlace;

    protected override void OnEnable() => FindPlace();

    protected override void OnDisable() { }

    protected override void OnDestroy() => Screen.Resized -= FindPlace;
}

sealed class PressedScale : Component
{
    Selectable button = null!;
    Tween? motion;

    public Transform Face { get; set; } = null!;

    protected override void OnEnable() => (button = GetComponent<Selectable>()!).StateChanged += Show;

    protected override void OnDisable()
    {
        button.StateChanged -= Show;
        Show(SelectionState.Normal, instant: true);
    }

    void Show(SelectionState state, bool instant)
    {
        var scale =
            state switch { SelectionState.Pressed => 0.97f, SelectionState.Highlighted or SelectionState.Selected => 1.02f, _ => 1 };
        motion?.Kill();
        if (instant)
            Face.LocalScale = new Vector3(scale, scale, 1);
        else if (Face.LocalScale.X != scale)
            motion = Face.TweenScale(scale, state == SelectionState.Pressed ? 0.06 : 0.12).SetEase(Ease.OutQuad).SetTarget(this);
    }
}
