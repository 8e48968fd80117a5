using Harbinet.Desktop;

namespace Harbinet.Tests;

public sealed class SystemNotificationsTests
{
    [Fact]
    public void AServersMessageBringsNoTagsToTheDesktop() =>
        Assert.Equal("Up ]]›‹a href=\"smb://x\"› & on", SystemNotifications.WithoutTags("Up ]]><a href=\"smb://x\"> & on"));
}
