using Harbinet.Engine;

namespace Harbinet.Tests.Backend;

/// <summary>Tests that begin with a signed-in client in an empty world.</summary>
public abstract class ClientTests : IDisposable
{
    private protected readonly HeadlessStage stage = new();
    private protected readonly ClientRig rig;
    private protected readonly LoggedErrors errors = new();

    protected ClientTests()
    {
        Log.Echo = false;
        rig = new();
    }

    public void Dispose()
    {
        errors.Dispose();
        rig.Dispose();
        stage.Dispose();
        GC.SuppressFinalize(this);
    }
}
