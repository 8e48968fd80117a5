using System.Collections;

namespace Zivazo;

/// <summary>On objects that only help whoever builds the scene.</summary>
public sealed class NotInPlayMode : Component
{
    protected override void OnWakeUp() => Destroy(SceneObject);
}

/// <summary>Marks an object that only holds a place while a scene is made.</summary>
public sealed class PlaceholderObject : Component;

/// <summary>Can be switched on and off to try out what follows from it; does nothing itself.</summary>
public sealed class EnableHandlerTest : Component;

/// <summary>Switches an object on again and again, whoever switches it off.</summary>
public sealed class SetActiveCaller : Component
{
    public SceneObject objectToActivate = null!;

    public void ActivateObject() => objectToActivate.SetActive(true);

    protected override void OnStart() => StartRoutine(Repeat());

    IEnumerator Repeat()
    {
        yield return new WaitForSeconds(0.5);
        while (true)
        {
            ActivateObject();
            yield return new WaitForSeconds(1);
        }
    }
}

/// <summary>Lets an event that says "disabled" switch a component off.</summary>
public sealed class SetDisabled : Component
{
    Component? target;

    public Component? Target { set => target = value; }

    public bool Disabled { set => target.SetEnableIfNot(!value); }
}

/// <summary>A label for what developers want to see.</summary>
public sealed class DebugText : IZSingleton<DebugText>
{
    TextLabel? _text;

    public TextLabel? text => _text ??= GetComponent<TextLabel>();
}
