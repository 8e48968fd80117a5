using System.Numerics;
using SkiaSharp;

namespace Harbinet.Tests;

public sealed class DrawingTests : IDisposable
{
    static readonly Color Red = new(1, 0, 0);
    static readonly Color Green = new(0, 1, 0);
    static readonly Color Blue = new(0, 0, 1);

    readonly HeadlessStage stage = new(100, 100);
    readonly Camera camera = new SceneObject("Camera").AddComponent<Camera>(static camera => camera.OrthographicSize = 50);

    public void Dispose() => stage.Dispose();

    static Sprite Plain(int width = 1, int height = 1)
    {
        var texture = Texture.Blank(width, height);
        texture.SetPixels(Enumerable.Repeat(Color.White, width * height).ToArray());
        return new Sprite(texture, pixelsPerUnit: 1);
    }

    static SpriteRenderer Square(Color color, float side, Action<SpriteRenderer>? setUp = null)
    {
        var renderer = new SceneObject("square").AddComponent<SpriteRenderer>(renderer =>
        {
            (renderer.Sprite, renderer.Color) = (Plain(), color);
            setUp?.Invoke(renderer);
        });
        renderer.Transform.LocalScale = new Vector3(side);
        return renderer;
    }

    static Canvas NewCanvas(string name, Action<Canvas>? setUp = null, Transform? parent = null) =>
        SceneObject.Rect(name, parent).AddComponent<Canvas>(canvas => setUp?.Invoke(canvas));

    static Image Box(Transform parent, Color color, float side, string name = "box")
    {
        var box = SceneObject.Rect(name, parent);
        box.RectTransform!.SizeDelta = new Vector2(side);
        return box.AddComponent<Image>(image => image.Color = color);
    }

    /// <summary>The colour there, rounded so that a test can name it.</summary>
    string At(int x, int y) => stage.Picture().GetPixel(x, y).ToHex()[..6];

    [Fact]
    public void AKeptFrameRepaintsLittleAndAlwaysEqualsAFreshOne()
    {
        const int side = 640;
        stage.Resize(side, side);
        var canvas = NewCanvas("canvas").Transform;
        var window = SceneObject.Rect("window", canvas);
        window.RectTransform!.SizeDelta = new Vector2(90);
        var mask = window.AddComponent<RectMask>();
        var (inside, box, other) = (Box(window.Transform, Red, 200), Box(canvas, Green, 40), Box(canvas, Blue, 30));
        var group = box.SceneObject.AddComponent<CanvasGroup>();
        var label = SceneObject.Rect("label", canvas).AddComponent<TextLabel>(static it => it.Text = "Ag");
        var square = Square(Blue, 30, static it => it.Transform.Position = new Vector3(-30, -30, 0));
        var cut = new SceneObject("cut", square.Transform).AddComponent<SpriteMask>(static it => it.Sprite = Plain());
        cut.Transform.LocalScale = new Vector3(0.3f);
        other.Sprite = Plain();
        var large = Texture.Blank(200, 200);
        Write(large, 60, 60);
        (string Name, Action Make)[] changes =
        [
            ("a colour", () => box.Color = Red.WithAlpha(0.5f)),
            ("the order", () => box.Transform.SetAsLastSibling()),
            ("a move", () => box.RectTransform.AnchoredPosition = new Vector2(200.5f, 90)),
            ("a fade", () => group.Alpha = 0.4f),
            ("a text", () => label.Text = "Åj"),
            ("a filled sector", () => (other.ImageType, other.FillAmount) = (ImageType.Filled, 0.5f)),
            ("its amount", () => other.FillAmount = 0.25f),
            ("written pixels", () =>
            {
                other.Sprite.Texture.SetPixel(0, 0, Color.White.WithAlpha(0.6f));
                other.Sprite.Texture.Apply();
            }),
            ("a large picture", () => (other.Sprite, other.RectTransform.SizeDelta) = (new Sprite(large), new Vector2(230))),
            ("a few of its pixels", () => Write(large, 130, 40)),
            ("and others", () => Write(large, 2, 199)),
            ("a shader", () => other.Material = new Material(Material.Corners)),
            ("its values", () => other.Material!.SetColor("_TopRightColor", Color.Clear)),
            ("a mask's size", () => window.RectTransform.SizeDelta = new Vector2(84)),
            ("a mask going", () => mask.Enabled = false),
            ("a sprite's mask", () => square.MaskInteraction = SpriteMaskInteraction.VisibleInsideMask),
            ("something going", () => inside.SceneObject.SetActive(false)),
        ];
        using var pixels = new SKBitmap(side, side);
        using var kept = new KeptFrame(pixels.Info, pixels.GetPixels(), pixels.RowBytes);
        Assert.Equal(side * side, Repainted());

        foreach (var (name, make) in changes)
        {
            make();
            var repainted = Repainted();
            Assert.True(repainted is > 0 and < side * side / 4, $"After {name}, {repainted} pixels were painted.");
            // What has moved comes to rest on its pixels.
            Repainted();
            Assert.Equal(0, Repainted());
            using var fresh = new SKBitmap(side, side);
            using var onFresh = new SKCanvas(fresh);
            FrameRenderer.Draw(onFresh, side, side);
            Assert.True(fresh.GetPixelSpan().SequenceEqual(pixels.GetPixelSpan()), name);
        }

        static void Write(Texture texture, int x, int y)
        {
            texture.SetPixel(x, y, Color.White);
            texture.Apply();
        }

        int Repainted()
        {
            stage.Step();
            return kept.Draw().ToArray().Sum(static part => part.Width * part.Height);
        }
    }

    [Fact]
    public void LayerThenOrderThenDistanceThenHierarchyDecideWhatLiesInFront()
    {
        SortingLayer.Names = ["Below", "Default", "Above"];
        try
        {
            var first = Square(Red, 50);
            var second = Square(Green, 50);
            Assert.Equal("00FF00", At(50, 50));

            first.Transform.Position = new Vector3(0, 0, -1);
            Assert.Equal("FF0000", At(50, 50));

            second.SortingOrder = 1;
            Assert.Equal("00FF00", At(50, 50));

            first.SortingLayerName = "Above";
            Assert.Equal("FF0000", At(50, 50));

            // A canvas is one item among the renderers, and the overlay lies over all of them.
            var canvas = NewCanvas(
                "canvas", canvas => (canvas.RenderMode, canvas.WorldCamera) = (CanvasRenderMode.ScreenSpaceCamera, camera));
            Box(canvas.Transform, Blue, 30);
            Assert.Equal("FF0000", At(50, 50));
            (canvas.SortingLayerName, canvas.SortingOrder) = ("Above", 1);
            Assert.Equal("0000FF", At(50, 50));
            Box(NewCanvas("overlay").Transform, Color.White, 10);
            Assert.Equal("FFFFFF", At(50, 50));
            Assert.Equal("0000FF", At(62, 50));
        }
        finally
        {
            SortingLayer.Names = [SortingLayer.Default];
        }
    }

    [Fact]
    public void ANestedCanvasWithItsOwnOrderLeavesItsParentsPlaceAndMask()
    {
        var parent = NewCanvas("parent");
        var masked = SceneObject.Rect("masked", parent.Transform);
        masked.RectTransform!.SizeDelta = new Vector2(20);
        masked.AddComponent<RectMask>();
        var nested = NewCanvas("nested", parent: masked.Transform);
        Box(nested.Transform, Red, 60);
        Box(parent.Transform, Green, 10);
        Assert.Equal(("00FF00", "FF0000", "000000"), (At(50, 50), At(57, 50), At(70, 50)));

        nested.OverrideSorting = true;
        nested.SortingOrder = 1;
        Assert.Equal(("FF0000", "FF0000"), (At(50, 50), At(70, 50)));
    }

    [Theory]
    [InlineData(SpriteMaskInteraction.None, "FF0000", "FF0000")]
    [InlineData(SpriteMaskInteraction.VisibleInsideMask, "FF0000", "000000")]
    [InlineData(SpriteMaskInteraction.VisibleOutsideMask, "000000", "FF0000")]
    public void SpriteMasksCutTheSpritesInTheirRange(SpriteMaskInteraction interaction, string inside, string outside)
    {
        Square(Red, 80, renderer => renderer.MaskInteraction = interaction);
        // Half the mask's picture is fainter than its cutoff, so its shape is the left half.
        var texture = Texture.Blank(2, 1);
        texture.SetPixels([Color.White, Color.White.WithAlpha(0.1f)]);
        var mask = new SceneObject("mask").AddComponent<SpriteMask>(mask => mask.Sprite = new Sprite(texture, pixelsPerUnit: 1));
        mask.Transform.LocalScale = new Vector3(20, 40, 0);
        Assert.Equal((inside, outside, outside), (At(35, 50), At(65, 50), At(50, 80)));

        (mask.IsCustomRangeActive, mask.FrontSortingOrder, mask.BackSortingOrder) = (true, 5, 1);
        var unmasked = interaction == SpriteMaskInteraction.VisibleInsideMask ? "000000" : "FF0000";
        Assert.Equal((unmasked, unmasked), (At(35, 50), At(65, 50)));
    }

    [Fact]
    public void AMaskCutsItsChildrenByItsGraphicsShape()
    {
        var canvas = NewCanvas("canvas");
        // A picture whose upper half is clear.
        var texture = Texture.Blank(1, 2);
        texture.SetPixel(0, 0, Color.White);
        var shape = Box(canvas.Transform, Color.White, 40);
        shape.Sprite = new Sprite(texture);
        shape.SceneObject.AddComponent<Mask>(static mask => mask.ShowMaskGraphic = false);
        var child = Box(shape.Transform, Red, 60);
        // Such as a balloon that has not grown yet.
        Box(shape.Transform, Green, 10).Transform.LocalScale = Vector3.Zero;
        Assert.Equal(("FF0000", "000000", "000000"), (At(50, 35), At(50, 65), At(25, 35)));

        Assert.Same(child.SceneObject, EventSystem.Raycast(new Vector2(50, 35)));
        Assert.Null(EventSystem.Raycast(new Vector2(25, 35)));
    }

    [Fact]
    public void SlicingKeepsTheBordersAndStretchesTheRest()
    {
        // Red corners of 2 pixels, green edges, a blue middle.
        var texture = Texture.Blank(6, 6);
        for (var y = 0; y < 6; y++)
            for (var x = 0; x < 6; x++)
                texture.SetPixel(x, y, (x is 2 or 3, y is 2 or 3) switch { (true, true) => Blue, (false, false) => Red, _ => Green });
        var box = Box(NewCanvas("canvas").Transform, Color.White, 60);
        (box.Sprite, box.ImageType) = (new Sprite(texture, border: new Vector4(2)), ImageType.Sliced);
        Assert.Equal(("FF0000", "00FF00", "0000FF", "FF0000"), (At(20, 20), At(20, 50), At(50, 50), At(79, 79)));
        Assert.Equal(("FF0000", "0000FF"), (At(21, 21), At(25, 25)));

        box.FillCenter = false;
        Assert.Equal(("00FF00", "000000"), (At(20, 50), At(50, 50)));
    }

    [Theory]
    [InlineData(FillMethod.Horizontal, 0, true, 40, 50, 60, 50)]
    [InlineData(FillMethod.Vertical, 1, true, 50, 60, 50, 40)]
    [InlineData(FillMethod.Radial360, 2, true, 60, 50, 40, 50)]
    [InlineData(FillMethod.Radial360, 2, false, 40, 50, 60, 50)]
    [InlineData(FillMethod.Radial180, 0, true, 35, 45, 65, 45)]
    [InlineData(FillMethod.Radial90, 0, true, 40, 65, 65, 40)]
    public void HalfAFilledPictureShowsTheHalfWhereItStarts(
        FillMethod method, int origin, bool clockwise, int shownX, int shownY, int hiddenX, int hiddenY)
    {
        var box = Box(NewCanvas("canvas").Transform, Red, 40);
        box.Sprite = Plain();
        box.ImageType = ImageType.Filled;
        box.FillMethod = method;
        box.FillOrigin = origin;
        box.FillClockwise = clockwise;
        box.FillAmount = 0.5f;
        Assert.Equal(("FF0000", "000000"), (At(shownX, shownY), At(hiddenX, hiddenY)));
    }

    [Fact]
    public void GroupsFadeAndShieldWhatLiesBelowThem()
    {
        var canvas = NewCanvas("canvas");
        canvas.SceneObject.AddComponent<CanvasGroup>(static group => group.Alpha = 0.5f);
        var inner = SceneObject.Rect("inner", canvas.Transform).AddComponent<CanvasGroup>(static group => group.Alpha = 0.4f);
        var box = Box(inner.Transform, Red, 40);
        Assert.Equal("330000", At(50, 50));
        inner.IgnoreParentGroups = true;
        Assert.Equal("660000", At(50, 50));

        Assert.Same(box.SceneObject, EventSystem.Raycast(new Vector2(50, 50)));
        inner.BlocksRaycasts = false;
        Assert.Null(EventSystem.Raycast(new Vector2(50, 50)));
    }

    [Fact]
    public void AGroupThatComesOrGoesLaterFadesAtOnce()
    {
        var box = Box(NewCanvas("canvas").Transform, Red, 20);
        Assert.Equal("FF0000", At(50, 50));
        var group = box.SceneObject.AddComponent<CanvasGroup>(static group => group.Alpha = 0);
        Assert.Equal("000000", At(50, 50));
        group.Enabled = false;
        Assert.Equal("FF0000", At(50, 50));
    }

    [Fact]
    public void PixelsHaveStraightAlphaAndStartBelow()
    {
        var texture = Texture.Blank(2, 2);
        var faint = new Color(1, 0.2f, 0, 0.2f);
        texture.SetPixel(0, 0, faint);
        texture.SetPixels(1, 1, 1, 1, [Blue]);
        Assert.Equal(faint.ToHex(), texture.GetPixel(0, 0).ToHex());
        Assert.Equal(Blue, texture.GetPixels()[3]);
        Assert.Equal(Color.Clear, texture.GetPixels(0, 1, 1, 1)[0]);
        Assert.Throws<ArgumentOutOfRangeException>(() => texture.GetPixel(2, 0));

        // Through a file and back; what was written later shows only once it is applied.
        var read = Texture.FromBytes(texture.ToPng());
        Assert.Equal(Blue, read.GetPixel(1, 1));
        Square(Color.White, 20, renderer => renderer.Sprite = new Sprite(read, pixelsPerUnit: 1));
        Assert.Equal("0000FF", At(65, 65));
        read.SetPixel(1, 1, Green);
        Assert.Equal("0000FF", At(65, 65));
        read.Apply();
        Assert.Equal("00FF00", At(65, 65));
    }

    [Fact]
    public void AFewBytesThatClaimToBeGigabytesOfPixelsAreRefused()
    {
        // The header of a bitmap file.
        byte[] claim =
        [
            .. "BM"u8, .. new byte[8], 62, 0, 0, 0, 40, 0, 0, 0, .. BitConverter.GetBytes(60_000), .. BitConverter.GetBytes(60_000),
            1, 0, 1, 0, .. new byte[32],
        ];
        Assert.Contains("60000 x 60000", Assert.Throws<ArgumentOutOfRangeException>(() => Texture.FromBytes(claim)).Message);
        Assert.Throws<ArgumentOutOfRangeException>(static () => new DrawnTexture("pack.svg", 5_000_000, 100));
    }

    /// <summary>A server chooses how many pictures it shows.</summary>
    [Fact]
    public void PicturesInUseLeaveNoRoomForGigabytes()
    {
        using var red = new SKBitmap(1700, 1700, isOpaque: true);
        red.Erase(SKColors.Red);
        var encoded = red.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        // Those that nobody shows any more make room.
        for (var i = 0; i < 60; i++)
            Texture.FromBytes(encoded);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        var shown = Enumerable.Range(0, 27).Select(_ => Texture.FromBytes(encoded)).ToArray();
        Assert.Throws<InvalidDataException>(() => Texture.FromBytes(encoded));
        GC.KeepAlive(shown);
    }

    /// <summary>A host's news may each have one, as it came from the telephone.</summary>
    [Theory]
    [InlineData(SKEncodedImageFormat.Jpeg)]
    [InlineData(SKEncodedImageFormat.Png)]
    [InlineData(SKEncodedImageFormat.Webp)]
    public void AListOfPhotographsIsShownWhole(SKEncodedImageFormat kind)
    {
        using var photograph = new SKBitmap(4000, 3000, SKColorType.Gray8, SKAlphaType.Opaque);
        photograph.Erase(SKColors.Gray);
        var encoded = photograph.Encode(kind, 80).ToArray();
        // What other tests have left.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        var shown = Enumerable.Range(0, 15).Select(_ => Texture.FromBytes(encoded)).ToArray();
        Assert.All(shown, static it => Assert.Equal(4 / 3.0, it.Width / (double)it.Height, 0.01));
    }

    /// <summary>Some take seconds, and the window has to answer meanwhile.</summary>
    [Fact]
    public void FramesGoOnWhileAServersPicturesAreRead()
    {
        using var frames = new CountdownEvent(10);
        NearbyGuard.Server = "cards.example";
        Photographs.StartReader = () => frames.Wait(TimeSpan.FromMinutes(1))
            ? throw new IOException("It can't be started.")
            : throw new TimeoutException("The frames have waited.");
        var coming = Enumerable.Range(0, 5).Select(static _ => Photographs.Open(static () => [1])).ToArray();
        while (Array.Exists(coming, static it => !it.IsCompleted))
        {
            stage.Step();
            if (!frames.IsSet)
                frames.Signal();
        }

        (NearbyGuard.Server, Photographs.StartReader) = (null, null);
        Assert.All(coming, static it => Assert.IsType<IOException>(it.Exception!.InnerException));
    }

    /// <summary>A server says how large its pictures are. Sixteen times the pixels would take sixteen times the memory.</summary>
    [Fact]
    public void NoPictureOfAServersIsDrawnLargerThanItWasTried()
    {
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(new SKRect(0, 0, 1, 1)).Clear(SKColors.Red);
        var drawing = recorder.EndRecording();
        var garland = new DrawnTexture(() => drawing, 8000, 4000) { IsStrangers = true };
        var framed = PictureLayer.Join("framed", 8000, 4000, new PictureLayer(new Sprite(garland))).Texture;
        foreach (var picture in (Texture[])[garland, framed])
        {
            Assert.Null(picture.ImageFor(8000, 4000, still: true));
            // Beside the frames, which go on meanwhile.
            SKImage? drawn = null;
            SpinWait.SpinUntil(() => !PictureWork.Catch() && (drawn = picture.ImageFor(8000, 4000, still: true)) is not null, 10_000);
            Assert.Equal((PictureTrial.Size, PictureTrial.Size / 2), (drawn!.Width, drawn.Height));
            Assert.Throws<InvalidDataException>(() => picture.GetPixel(0, 0));
        }
    }

    [Fact]
    public void NothingIsDrawnOrAllocatedWhileNothingChanges()
    {
        var canvas = NewCanvas("canvas");
        Box(canvas.Transform, Red, 40);
        SceneObject.Rect("text", canvas.Transform).AddComponent<TextLabel>(static text => text.Text = "Still");
        stage.Picture();
        stage.Step();
        stage.Picture();
        stage.Step();
        Assert.False(World.DrawingNeeded);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 10; i++)
            stage.Step();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());

        canvas.Transform.Children[0].LocalScale = new Vector3(2);
        Assert.True(World.DrawingNeeded);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ATurningPictureShrinksWithItsSurroundings(bool byProcessor)
    {
        Screen.IsPaintedByProcessor = byProcessor;
        try
        {
            var place = SceneObject.Rect("place", NewCanvas("canvas").Transform);
            var box = Box(place.Transform, Red, 80);
            var picture = SceneObject.Rect("as one", place.Transform);
            picture.RectTransform!.SizeDelta = new Vector2(80);
            picture.AddComponent<TurningPicture>(it =>
                (it.Content, it.Turned) = (box.SceneObject.AddComponent<CanvasGroup>()!, box.Transform)).IsOn = true;
            Assert.Equal("FF0000", At(80, 50));
            place.Transform.LocalScale = new Vector3(0.5f);
            Assert.Equal(("FF0000", "000000"), (At(60, 50), At(80, 50)));
        }
        finally
        {
            Screen.IsPaintedByProcessor = false;
        }
    }

    /// <summary>A server's list of pictures can claim any size, and this one would take 1.9 GB.</summary>
    [Fact]
    public void APictureTakesNoMorePixelsThanAnybodySees()
    {
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(new SKRect(0, 0, 4, 4));
        using var drawing = recorder.EndRecording();
        var banner = new DrawnTexture(() => drawing, 120_000, 100);
        banner.ImageFor(10, 4000, still: false);
        PictureWork.Catch();
        Assert.InRange(banner.ImageFor(10, 4000, still: false)!.Width, 10, 5000);
    }

    [Fact]
    public void APictureThatUnfoldsIsntStretchedOutOfItsFold()
    {
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(new SKRect(0, 0, 40, 80)).Clear(SKColors.Red);
        using var drawing = recorder.EndRecording();
        var cloth = new DrawnTexture(() => drawing, 40, 80);
        Assert.Null(cloth.ImageFor(40, 1, still: false));
        PictureWork.Catch();
        Assert.Equal(80, cloth.ImageFor(40, 20, still: false)!.Height);
    }

    [Fact]
    public void APictureThatCantBeReadIsReportedOnceAndLeftOut()
    {
        var reports = new List<LogMessage>();
        Log.Echo = false;
        Log.MessageReceived += reports.Add;
        var canvas = NewCanvas("canvas");
        Box(canvas.Transform, Red, 40);
        Box(canvas.Transform, Color.White, 40).Sprite = new Sprite(new DrawnTexture("missing.svg", 40, 40));
        Assert.Equal(("FF0000", "FF0000"), (At(50, 50), At(50, 50)));
        Log.MessageReceived -= reports.Add;
        Assert.Single(reports);
    }

    [Fact]
    public void APictureShowsNoOtherFileOfThisComputer()
    {
        var folder = Directory.CreateTempSubdirectory();
        string PathOf(string name) => Path.Combine(folder.FullName, name);
        var pixel = Texture.Blank(1, 1);
        pixel.SetPixel(0, 0, Red);
        File.WriteAllBytes(PathOf("secret.png"), pixel.ToPng());
        File.WriteAllText(PathOf("font.svg"), """
            <svg xmlns="http://www.w3.org/2000/svg">
              <font id="secret" horiz-adv-x="1"><font-face units-per-em="1" ascent="1"/><missing-glyph d="M0 0H1V1H0Z"/></font>
            </svg>
            """);
        File.WriteAllText(PathOf("picture.svg"), $"""
            <svg xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" viewBox="0 0 4 4">
              <image href="{new Uri(PathOf("secret.png"))}" width="4" height="4"/>
              <font-face font-family="F"><font-face-src><font-face-uri xlink:href="{new Uri(PathOf("font.svg"))}#secret"/></font-face-src></font-face>
              <text font-family="F" font-size="4" y="4" fill="red">x</text>
            </svg>
            """);
        Assert.NotEqual(Red, new DrawnTexture(PathOf("picture.svg"), 4, 4).GetPixel(2, 2));
        folder.Delete(recursive: true);
    }

    [Theory]
    [InlineData(0, "FFFFFF", "000000")]
    [InlineData(0.5f, "FFFFFF", "808080")]
    public void AMeshIsSmoothOnlyAlongItsOuterEdges(float shift, string inside, string edge)
    {
        // Two halves with vertices of their own, side by side.
        var at = SceneObject.Rect("mesh");
        at.AddComponent<MeshFilter>().Mesh = new Mesh
        {
            Vertices = [new(-20, -20, 0), new(-20, 20, 0), new(0, 20, 0), new(0, -20, 0),
                new(0, -20, 0), new(0, 20, 0), new(20, 20, 0), new(20, -20, 0)],
            Triangles = [0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7],
        };
        at.AddComponent<MeshRenderer>();
        at.Transform.LocalPosition = new Vector3(shift, 0, 0);
        Assert.Equal((inside, inside, inside, edge, "000000"), (At(49, 50), At(50, 50), At(69, 50), At(70, 50), At(71, 50)));
    }

    [Fact]
    public void AMeshShowsItsColoursAndRefusesIndicesBeyondItsVertices()
    {
        var mesh = new Mesh
        {
            Vertices = [new(-20, -20, 0), new(-20, 20, 0), new(20, 20, 0), new(20, -20, 0)],
            Colors = [Red, Red, Red, Red],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        var target = new SceneObject("mesh");
        target.AddComponent<MeshFilter>().Mesh = mesh;
        target.AddComponent<MeshRenderer>();
        Assert.Equal(("FF0000", "000000"), (At(50, 50), At(75, 50)));

        Log.Echo = false;
        mesh.Triangles = [0, 1, 4];
        Assert.Equal("000000", At(50, 50));
    }

    /// <summary>Each corner of the picture has a colour of its own, whichever way the telephone was held.</summary>
    [Theory]
    [InlineData(1, "RGBW")]
    [InlineData(2, "GRWB")]
    [InlineData(3, "WBGR")]
    [InlineData(4, "BWRG")]
    [InlineData(5, "RBGW")]
    [InlineData(6, "BRWG")]
    [InlineData(7, "WGBR")]
    [InlineData(8, "GWRB")]
    public void APhotographStandsAsTheTelephoneWasHeld(byte origin, string corners)
    {
        using var lying = new SKBitmap(64, 32);
        lying.Erase(SKColors.Red);
        lying.Erase(SKColors.Lime, SKRectI.Create(32, 0, 32, 16));
        lying.Erase(SKColors.Blue, SKRectI.Create(0, 16, 32, 16));
        lying.Erase(SKColors.White, SKRectI.Create(32, 16, 32, 16));
        var plain = lying.Encode(SKEncodedImageFormat.Jpeg, 100).ToArray();
        byte[] note = [0xFF, 0xE1, 0, 34, .. "Exif\0\0II*\0"u8, 8, 0, 0, 0, 1, 0, 0x12, 1, 3, 0, 1, 0, 0, 0, origin, 0, 0, 0, 0, 0, 0, 0];
        var photograph = Texture.FromBytes([.. plain[..2], .. note, .. plain[2..]]);
        var (right, top) = (photograph.Width - 4, photograph.Height - 4);
        Assert.Equal(corners, string.Concat(new[] { (4, top), (right, top), (4, 4), (right, 4) }
            .Select(corner => photograph.GetPixel(corner.Item1, corner.Item2))
            .Select(static color => color.R > 0.5f ? color.B > 0.5f ? 'W' : 'R' : color.G > 0.5f ? 'G' : 'B')));
    }

    [Fact]
    public void MaterialsChangeColoursByThemselvesAndForOneRenderer()
    {
        var square = Square(Red, 40, static renderer => renderer.SharedMaterial = Material.Find("Grey"));
        Assert.Equal("4C4C4C", At(50, 50));
        square.Color = Color.White;
        square.SharedMaterial = Material.Corners;
        var block = new MaterialPropertyBlock();
        block.SetColor("_BottomLeftColor", Red);
        block.SetColor("_TopLeftColor", Red);
        square.SetPropertyBlock(block);
        Assert.Equal(("FF", "FF"), (At(31, 50)[..2], At(68, 50)[..2]));
        Assert.InRange(stage.Picture().GetPixel(31, 50).G, 0, 0.1f);
        Assert.InRange(stage.Picture().GetPixel(68, 50).G, 0.9f, 1);
    }
}
