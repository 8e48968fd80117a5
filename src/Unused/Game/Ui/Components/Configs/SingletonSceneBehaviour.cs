namespace Zivazo;

/// <summary>A component of which one is found in the scenes and then kept. None is ever made.</summary>
public abstract class SingletonSceneBehaviour<T> : Component where T : SingletonSceneBehaviour<T>
{
    static T? _instance;

    public static T? instance
    {
        get
        {
            if (_instance.IsPresent())
                return _instance;
            _instance = SceneManager.FindComponent<T>();
            if (_instance is not null)
                DontDestroyOnLoadManager.DontDestroyOnLoad(_instance.SceneObject);
            return _instance;
        }
    }
}
