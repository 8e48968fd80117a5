using Harbinet.Engine;
using Harbinet.FoundationEngine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed class ResolutionTests : IDisposable
{
    readonly HeadlessStage stage = new(1080, 1920);

    public ResolutionTests() => new SceneObject("orientation").AddComponent<OrientationManager>();

    public void Dispose() => stage.Dispose();

    [Theory]
    [InlineData(1920, 1080, "16:9")]
    [InlineData(2340, 1080, "195:90")]
    [InlineData(2400, 1080, "195:90")]
    [InlineData(2160, 1080, "ultrawideL")]
    [InlineData(1080, 1920, "9:16")]
    [InlineData(1080, 2160, "ultrawideP")]
    [InlineData(1536, 2048, "3:4")]
    [InlineData(1080, 0, "")]
    public void ShapesHaveNames(float width, float height, string name) =>
        Assert.Equal(name, AspectRatio.ConvertToAspectRatio(width / height));
}
