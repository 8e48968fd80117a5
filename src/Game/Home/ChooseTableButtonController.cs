using Harbinet.Engine;

namespace Zivazo;

/// <summary>One table of the chooser.</summary>
public class ChooseTableButtonController : Component
{
    public Button? tableButton;

    /// <summary>The table that the button shows; none before it is filled.</summary>
    public GameTable? CurrentTable { get; set; }
}
