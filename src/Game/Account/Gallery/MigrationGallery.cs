namespace Harbinet.Account.Gallery;

/// <summary>The popup of a move through all its panels, without any backend.</summary>
[Scene("Gallery.Migration")]
sealed class MigrationGallery : ScreenScene
{
    protected override Element Content() => Area(
        Backdrop("table/room"),
        Column(24,
            Button("A move that goes well", static fake => { }),
            Button("With a login that fails", static fake => fake.social = "name and password"),
            Button("A move that fails", static fake => fake.success = false),
            Button("One that failed before", static fake => (fake.success, fake.alreadyMigrated) = (false, true)),
            Button("With other players", static fake =>
                fake.players = [new("1", "Milo", "FB", 3, false), new("2", "Colette", "", 1, false)])
        ).Size(720, 800).At(new Vector2(0.5f)));

    static Element Button(string text, Action<MigrationFlowFakeManager> setUp) => TealButton(text, () =>
    {
        var fake = MigrationPopupLook.Open<MigrationFlowFakeManager>();
        fake.migrationPopup = fake.SceneObject;
        setUp(fake);
    }).Layout(height: 120).Named(text);
}
