namespace Harbinet.Social;

/// <summary>What one row of a list shows. The name of the class chooses the cell.</summary>
public abstract class BaseScrollData;

public class HeaderData : BaseScrollData
{
    public string key = "";
    public string fallback = "";
    public string materialTag = "";

    /// <summary>White leaves the colour to the cell.</summary>
    public Color fontColor = Color.White;

    public float fontSize = 50;
}

public sealed class HeaderWithButtonData : HeaderData
{
    public Sprite? buttonSprite;
    public string? buttonKey;
    public Action? buttonAction;
}

/// <summary>Says why a list is empty, and what would fill it.</summary>
public sealed class EmptyListData : HeaderData
{
    /// <summary>One of the folder "notices".</summary>
    public string picture = "";

    public string descriptionKey = "";
}

/// <summary>Room between rows.</summary>
public sealed class EmptyData : BaseScrollData;

/// <summary>The cell of a kind of rows. It is filled anew for each row that it shows.</summary>
public abstract class BaseScrollViewCell : RecyclingCell
{
    LayoutElement? layout;

    public float PreferredHeight => (layout ??= SceneObject.GetOrAdd<LayoutElement>()).PreferredHeight;

    /// <summary>Ignores a row of another kind.</summary>
    public abstract void SetData(BaseScrollData data);
}
