using Harbinet.Engine;

namespace Zivazo;

/// <summary>Keeps objects while scenes come and go, and remembers them for the restart, which destroys them all.</summary>
public static class DontDestroyOnLoadManager
{
    static readonly List<SceneObject> _ddolObjects = [];

    static DontDestroyOnLoadManager() => World.Emptied += _ddolObjects.Clear;

    public static void DontDestroyOnLoad(SceneObject kept)
    {
        SceneManager.KeepAcrossScenes(kept);
        _ddolObjects.Add(kept);
    }

    /// <summary>The youngest first.</summary>
    public static void DestroyAll()
    {
        Log.Info("DontDestroyOnLoadManager DestroyAll() ");
        for (var i = _ddolObjects.Count - 1; i >= 0; i--)
            if (_ddolObjects[i].IsPresent())
            {
                Log.Info("DontDestroyOnLoadManager destroy " + _ddolObjects[i].Name);
                EngineObject.Destroy(_ddolObjects[i]);
            }

        _ddolObjects.Clear();
    }

    public static int Count() => _ddolObjects.Count;
}
