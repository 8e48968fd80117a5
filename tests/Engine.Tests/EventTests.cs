using System.Numerics;

namespace Harbinet.Tests;

public sealed class EventTests : IDisposable
{
    static readonly List<string> Heard = [];
    readonly RectTransform canvas;

    public EventTests()
    {
        World.Reset();
        Screen.Resize(400, 300);
        Heard.Clear();
        var root = SceneObject.Rect("canvas");
        root.AddComponent<Canvas>();
        canvas = root.RectTransform!;
    }

    public void Dispose() => World.Reset();

    sealed class Ear : Component, IPointerEnterHandler, IPointerExitHandler, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler
    {
        public void OnPointerEnter(PointerEvent e) => Heard.Add("enter " + Name);
        public void OnPointerExit(PointerEvent e) => Heard.Add("exit " + Name);
        public void OnPointerDown(PointerEvent e) => Heard.Add("down " + Name);
        public void OnPointerUp(PointerEvent e) => Heard.Add("up " + Name);
        public void OnPointerClick(PointerEvent e) => Heard.Add($"click{e.ClickCount} {Name}");
    }

    static string Taken()
    {
        var text = string.Join(", ", Heard);
        Heard.Clear();
        return text;
    }

    /// <summary>A picture of 100 x 100 whose centre lies there, from the upper left of the screen.</summary>
    static SceneObject Picture(string name, Transform parent, float x, float y)
    {
        var picture = SceneObject.Rect(name, parent);
        picture.AddComponent<Image>();
        picture.Transform.Position = new Vector3(x, 300 - y, 0);
        return picture;
    }

    static Button MainButton(string name, Transform parent, float x) => Picture(name, parent, x, 150).AddComponent<Button>(button =>
    {
        button.IsMainAction = true;
        button.OnClick.AddListener(() => Heard.Add(name));
    });

    static string PressEnter(double pause = 1)
    {
        World.Run(pause);
        Keyboard.Press(Key.Enter);
        Keyboard.Press(Key.Enter);
        Keyboard.Release(Key.Enter);
        World.Run(1 / 60.0);
        return Taken();
    }

    [Fact]
    public void EnterPressesTheMainActionThatAClickWouldReach()
    {
        var (aside, middle) = (MainButton("aside", canvas, 50), MainButton("middle", canvas, 200));
        MainButton("outside", canvas, 600);
        Assert.Equal("middle", PressEnter());
        var cover = Picture("cover", canvas, 200, 150);
        Assert.Equal("aside", PressEnter());
        aside.Interactable = false;
        Assert.Equal("", PressEnter());
        cover.SetActive(false);
        middle.IsMainAction = false;
        Assert.Equal("", PressEnter());
    }

    [Fact]
    public void ASecondEnterDoesNotPressWhatTheFirstBroughtUp()
    {
        var question = MainButton("yes", canvas, 200);
        question.SceneObject.SetActive(false);
        MainButton("buy", canvas, 200).OnClick.AddListener(() => question.SceneObject.SetActive(true));
        question.Transform.SetAsLastSibling();
        Assert.Equal(("buy", "", "", "yes", "yes"), (PressEnter(), PressEnter(0.2), PressEnter(0.2), PressEnter(0.5), PressEnter(0.1)));
    }

    [Fact]
    public void ASecondEnterDoesNotPressWhatTheFirstHasGivenTheKeyboardUnlessTabLedThere()
    {
        var (cancel, pay) = (MainButton("cancel", canvas, 100), MainButton("pay", canvas, 300));
        cancel.IsTabStop = pay.IsTabStop = true;
        MainButton("buy", canvas, 200).OnClick.AddListener(cancel.Select);
        Assert.Equal(("buy", "", "cancel"), (PressEnter(), PressEnter(0.2), PressEnter()));
        EventSystem.SetSelected(null);
        Assert.Equal("buy", PressEnter());
        Keyboard.Press(Key.Tab);
        Assert.Equal("pay", PressEnter(0.2));
    }

    [Fact]
    public void EnterCountsAtOnceInAFieldToWhichEnterHasLedOnceSomethingIsWrittenThere()
    {
        var (name, password) = (Field("name"), Field("password"));
        name.OnSubmit.AddListener(_ => password.Select());
        name.Select();
        Assert.Equal(("name", ""), (PressEnter(), PressEnter(0.2)));
        Keyboard.Press(Key.A);
        Assert.Equal("password", PressEnter(0.1));

        InputField Field(string called) =>
            Picture(called, canvas, 200, 150).AddComponent<InputField>(field => field.OnSubmit.AddListener(_ => Heard.Add(called)));
    }

    /// <summary>The first click opens a popup under the pointer, in a frame of that length.</summary>
    [Theory]
    [InlineData(0.1, 0, 0.02, "")]
    [InlineData(0.4, 8, 0.02, "")]
    [InlineData(0.1, 0, 0.7, "")]
    [InlineData(0.5, 0, 0.02, "down popup, up popup, click1 popup")]
    [InlineData(0.1, 60, 0.02, "down popup, up popup, click1 popup")]
    public void TheSecondHalfOfADoubleClickIsNotForWhatTheFirstBroughtUp(double pause, float aside, double frame, string expected)
    {
        var popup = Picture("popup", canvas, 200, 150);
        (popup.RectTransform!.SizeDelta, popup.Transform.Position) = (new Vector2(200, 200), new Vector3(200, 150, 0));
        popup.AddComponent<Ear>();
        popup.SetActive(false);
        Picture("opener", canvas, 200, 150).AddComponent<Button>().OnClick.AddListener(() => popup.SetActive(true));
        popup.Transform.SetAsLastSibling();

        Click(200, 150);
        World.Step(frame);
        World.Run(pause - 0.02);
        Click(200 + aside, 150);
        Assert.Equal(expected, string.Join(", ", Taken().Split(", ").Where(static call => !call.StartsWith('e'))));
    }

    /// <summary>Six clicks in one place, the first of which brings up a popup.</summary>
    [Theory]
    [InlineData(0.12, 0)]
    [InlineData(0.2, 0)]
    [InlineData(0.3, 4)]
    public void WhoClicksOnAndOnHasToPauseAndWhoeverTriesAgainIsHeard(double pause, int heard)
    {
        var taken = 0;
        var popup = Picture("popup", canvas, 200, 150).AddComponent<Button>();
        popup.OnClick.AddListener(() => taken++);
        popup.SceneObject.SetActive(false);
        Picture("opener", canvas, 200, 150).AddComponent<Button>().OnClick.AddListener(() => popup.SceneObject.SetActive(true));
        popup.Transform.SetAsLastSibling();
        for (var i = 0; i < 6; i++)
        {
            Click(200, 150);
            World.Run(pause);
        }

        Assert.Equal(heard, taken);
    }

    [Fact]
    public void ASwitchHearsADoubleClickOnce()
    {
        var toggle = Picture("toggle", canvas, 50, 50).AddComponent<Toggle>();
        var (stepped, pressed) = (0, 0);
        Picture("step", canvas, 200, 50).AddComponent<Button>(static button => button.IsSwitch = true).OnClick.AddListener(() => stepped++);
        Picture("plus", canvas, 350, 50).AddComponent<Button>().OnClick.AddListener(() => pressed++);
        foreach (var x in (int[])[50, 200, 350])
            for (var i = 0; i < 2; i++)
                Click(x, 50);
        Assert.Equal((true, 1, 2), (toggle.IsOn, stepped, pressed));
    }

    [Fact]
    public void ThePointerIsAHandOnlyOverWhatCanBePressed()
    {
        var button = MainButton("button", canvas, 200);
        PointerInput.Move(200, 150);
        World.Run(1 / 60.0);
        Assert.Equal(PointerShape.Hand, EventSystem.PointerShape);
        button.Interactable = false;
        Assert.Equal(PointerShape.Arrow, EventSystem.PointerShape);
        button.Interactable = true;
        Picture("scrim", canvas, 200, 150).AddComponent<Button>(static scrim => scrim.IsGround = true);
        World.Run(1 / 60.0);
        Assert.Equal(PointerShape.Arrow, EventSystem.PointerShape);
    }

    static void Click(float x, float y)
    {
        PointerInput.Move(x, y);
        PointerInput.Press();
        World.Run(0.02, 0.02);
        PointerInput.Release();
        World.Run(0.02, 0.02);
    }

    [Fact]
    public void TheFrontMostHitGetsTheEventOrTheNearestHandlerAboveIt()
    {
        var button = Picture("button", canvas, 100, 100);
        button.AddComponent<Ear>();
        Picture("icon", button.Transform, 100, 100);
        Picture("cover", canvas, 180, 100).AddComponent<Ear>();
        Picture("picture of nothing", canvas, 100, 180).GetComponent<Image>()!.RaycastTarget = false;

        Click(100, 100);
        Assert.Equal("enter button, down button, up button, click1 button", Taken());
        Click(100, 140);
        Assert.Equal("down button, up button, click2 button", Taken());
        Click(145, 100);
        Assert.Equal("exit button, enter cover, down cover, up cover, click1 cover", Taken());

        PointerInput.Move(100, 100);
        PointerInput.Press();
        PointerInput.Move(300, 250);
        PointerInput.Release();
        World.Step(0.02);
        Assert.Equal("exit cover, enter button, down button, exit button, up button", Taken());

        button.GetComponent<Ear>()!.Enabled = false;
        Click(100, 100);
        Assert.Equal("", Taken());
    }

    [Fact]
    public void CollidersAndGraphicsShareOneOrder()
    {
        var camera = new SceneObject("camera").AddComponent<Camera>(own => own.OrthographicSize = 150);
        canvas.SceneObject.GetComponent<Canvas>()!.RenderMode = CanvasRenderMode.ScreenSpaceCamera;
        canvas.SceneObject.GetComponent<Canvas>()!.WorldCamera = camera;
        canvas.SceneObject.GetComponent<Canvas>()!.SortingOrder = 5;
        World.Step(0.01);
        SceneObject.Rect("panel", canvas).AddComponent<Image>();
        canvas.GetChild(0).SceneObject.AddComponent<Ear>();
        var card = new SceneObject("card");
        card.AddComponent<BoxCollider2D>(box => box.Size = new Vector2(300, 60));
        card.AddComponent<Ear>();
        var renderer = card.AddComponent<SpriteRenderer>();

        Click(200, 150);
        Click(80, 150);
        Assert.Equal("enter panel, down panel, up panel, click1 panel, exit panel, enter card, down card, up card, click1 card", Taken());
        renderer.SortingOrder = 6;
        Click(200, 150);
        Assert.Equal("down card, up card, click2 card", Taken());
    }

    [Theory]
    [InlineData(6, 1, "down row, up row, click1 row", 0)]
    [InlineData(6, 2, "down row, up row, click1 row", 0)]
    [InlineData(60, 1, "down row, up row", 48)]
    public void ADragOfTheListIsNoClickOnItsRow(float way, float density, string expected, float scrolled)
    {
        Screen.Resize(400, 300, density);
        var view = Picture("view", canvas, 200, 150);
        var content = SceneObject.Rect("content", view.Transform).RectTransform!;
        content.AnchorMin = new Vector2(0, 1);
        content.AnchorMax = Vector2.One;
        content.Pivot = new Vector2(0.5f, 1);
        content.SizeDelta = new Vector2(0, 500);
        content.AnchoredPosition = Vector2.Zero;
        view.AddComponent<ScrollRect>(scroll => (scroll.Content, scroll.Horizontal, scroll.Inertia) = (content, false, false));
        Picture("row", content, 200, 150).AddComponent<Ear>();

        PointerInput.Move(200 / density, 150 / density);
        PointerInput.Press();
        World.Run(0.05);
        for (var i = 1; i <= 5; i++)
        {
            PointerInput.Move(200 / density, 150 / density - way * i / 5);
            World.Run(0.02);
        }

        PointerInput.Release();
        World.Run(0.3);
        Heard.RemoveAll(static call => call.StartsWith('e'));
        Assert.Equal(expected, Taken());
        Assert.Equal(scrolled, content.AnchoredPosition.Y, 0.5);
    }

    [Fact]
    public void AFormIsFilledInFromTheKeyboard()
    {
        var (name, city) = (Field("name", 50), Field("city", 150));
        name.CharacterLimit = 8;
        var submitted = new List<string>();
        city.OnSubmit.AddListener(submitted.Add);
        var backs = 0;
        void Back() => backs++;
        EventSystem.BackPressed += Back;

        Click(200, 50);
        Keyboard.Type("Ada Lovelace");
        Press(Key.Tab);
        Keyboard.Type("London");
        Press(Key.Enter);
        Press(Key.Escape);
        Assert.Equal(("Ada Love", "London", 0), (name.Text, city.Text, backs));
        Assert.Equal(["London"], submitted);
        Assert.Null(EventSystem.Selected);

        Press(Key.Escape);
        EventSystem.BackPressed -= Back;
        Assert.Equal(1, backs);

        // A second click takes the word, and letters written with Control and Alt are no shortcuts.
        World.Run(1);
        Click(200, 50);
        Click(200, 50);
        Keyboard.Press(Key.Control);
        Keyboard.Press(Key.Alt);
        Press(Key.A);
        Keyboard.Type("Ą");
        World.Step(0.02);
        Assert.Equal("Ada Ą", name.Text);

        InputField Field(string called, float y)
        {
            var picture = Picture(called, canvas, 200, y);
            var label = SceneObject.Rect("text", picture.Transform).AddComponent<TextLabel>();
            return picture.AddComponent<InputField>(field => field.TextLabel = label);
        }
    }

    static void Press(Key key)
    {
        Keyboard.Press(key);
        Keyboard.Release(key);
        World.Step(0.02);
    }

    [Fact]
    public void ARestingScreenAllocatesNothing()
    {
        var view = Picture("view", canvas, 200, 150);
        var content = Picture("content", view.Transform, 200, 150);
        content.AddComponent<VerticalLayoutGroup>();
        Picture("button", content.Transform, 200, 150).AddComponent<Button>();
        view.AddComponent<ScrollRect>(scroll => scroll.Content = content.RectTransform);
        Click(200, 150);
        World.Run(1);

        var before = GC.GetAllocatedBytesForCurrentThread();
        World.Run(0.2);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void AButtonOfAClosedGroupIsDead()
    {
        var clicks = 0;
        var panel = Picture("panel", canvas, 100, 100);
        var group = panel.AddComponent<CanvasGroup>();
        var button = Picture("button", panel.Transform, 100, 100).AddComponent<Button>();
        button.OnClick.AddListener(() => clicks++);
        Click(100, 100);
        Assert.Equal((1, SelectionState.Highlighted), (clicks, button.State));

        group.Interactable = false;
        Click(100, 100);
        Assert.Equal((1, SelectionState.Disabled), (clicks, button.State));
    }
}
