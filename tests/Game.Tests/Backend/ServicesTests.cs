using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Backend;

public sealed class ServicesTests : IDisposable
{
    readonly HeadlessStage stage = new();
    readonly List<string> tornDown = [];

    public void Dispose() => stage.Dispose();

    [Fact]
    public void TheLastRegistrarWinsAndTheEarlierTakesNothingWithIt()
    {
        var earlier = Register(force: true, Provider("earlier"), "no provider");
        var later = Register(force: false, Provider("later"));
        Assert.Equal(["earlier"], tornDown);
        Assert.Null(Services.GetIfExists<string>());
        Assert.Throws<ArgumentException>(() => Services.Register(Provider("third"), overrideExisting: false));

        EngineObject.Destroy(earlier);
        stage.Step();
        Assert.Equal("later", Services.Get<string>());

        EngineObject.Destroy(later);
        stage.Step();
        Assert.Equal(["earlier", "later"], tornDown);
        Assert.Equal("No Service provider of type String found", Assert.Throws<ArgumentException>(Services.Get<string>).Message);
    }

    [Fact]
    public void AServiceFindsAnotherWhateverTheirOrder()
    {
        Register(force: true, new DefaultServiceProvider<Uri>(static () => new(Services.Get<string>())), Provider("http://localhost/"));
        Assert.NotNull(Services.GetIfExists<Uri>());
    }

    static SceneObject Register(bool force, params object[] providers) =>
        new SceneObject("registrar")
            .AddComponent<ServiceRegistrar>(it => (it.services, it.forceServiceCreation) = (providers, force)).SceneObject;

    DefaultServiceProvider<string> Provider(string service) => new(() => service, tornDown.Add);
}
