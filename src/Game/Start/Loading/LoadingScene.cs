namespace Harbinet.App;

/// <summary>The terrace with a bar that fills while the steps of the start-up run, and the two notices for when they can't.</summary>
[Scene(Name)]
sealed class LoadingScene : ISceneBuilder
{
    public const string Name = CameraModeEvent.StartScene;

    public void BuildScene(Scene scene)
    {
        SharedParts.Ensure();
        var root = new SceneObject("StartLoading").AddComponent<StartLoadingOperationV2>();
        var errors = new SceneObject("Errors", root.Transform).AddComponent<AppLoadingErrorEventHandler>();
        var screen = ScreenScene.BuildCanvas(Name, 0, StartLook.Terrace());
        var status = screen.AddComponent<AppLoadingStatus>(it => it.root = root);
        screen.Transform.Build(
            Progress(status),
            Notice("ConnectionLost", () => ConnectionLost(errors)).Do(built => errors.connectionLostPopup = built),
            Notice("MustUpdate", static () => DownloadAppScene.MustUpdate(AppLinks.OpenStore)).Do(built => errors.mustUpdatePopup = built));

        var steps = new StepList(root.Transform, errors.connectionLostPopup);
        StartupSteps.AddTo(steps);
        steps.AddLast<AppLoadingScene>();
    }

    static Element Progress(AppLoadingStatus status) => StartLook.Plate(
        ProgressBar(0, color: "sun", onDark: true).Out<BarFillerV2>(built => status.opsStatusSlider = built),
        WhiteText("", 42, align: TextAlignment.CapitalLeft).Phrase("loading_dots").Top(60, 26, 42),
        WhiteText("", 42, align: TextAlignment.CapitalRight, color: Theme.Sun).Top(60, 26, 42).Named("percent")
            .Out<TextLabel>(built => status.percentText = built),
        Area(
            BusySign(40, Theme.Mist).At(new Vector2(0, 0.5f), 20),
            Text("", 28, Theme.Mist, align: TextAlignment.CapitalLeft).Fill(56, 12, 300, 0).Named("pack")
                .Out<TextLabel>(built => status.downloadText = built),
            Area(
                Fill(Theme.Mist.WithAlpha(0.25f)).Fill(),
                Fill(Theme.Sun).Fill().Out<Image>(built => status.downloadSlider = built.RectTransform)
            ).Fill(56, 0, 300, 42)
        ).Bottom(48, 22, 42).Do(built => status.downloadRow = built),
        Text("", 28, Theme.Mist, align: TextAlignment.CapitalRight).Bottom(48, 22, 42).Named("steps")
            .Out<TextLabel>(built => status.opsStatusText = built));

    static Element Notice(string name, Func<Element> content) =>
        Area().Named(name).Hidden().With<PopupWhileActive>(it => it.Content = content);

    static Element ConnectionLost(AppLoadingErrorEventHandler errors)
    {
        var reason = errors.Explanation
            ?? (ChosenServer.Address is { } address
                ? "loading_error_address".GetLocalization(address)
                : "loading_error_text".GetLocalization());
        // This computer's own server needs no connection.
        var isLineToBlame = errors.Explanation is null && ChosenServer.Address is not null;
        return NoticePanel(isLineToBlame ? "cut-cable" : "warning",
            (isLineToBlame ? "loading_error_title" : "loading_error_explained").GetLocalization(), null,
            NoticeText(reason + StartLook.AloneHint).Out<TextLabel>(built => (errors.description = built).RichText = false),
            [
                CreamButton("loading_error_contact".GetLocalization(), errors.ContactUs, "glyphs/mail").Named("contact"),
                .. StartLook.AloneButton(),
                SunButton("loading_error_retry".GetLocalization(), errors.Retry, "glyphs/refresh").Named("retry"),
            ]);
    }
}
