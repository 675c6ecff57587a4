namespace Ostrel;

/// <summary>
/// Passes on what reaches the program from outside. A desktop tells only of pictures of the screen, by the key for them, unless it keeps that to itself;
/// all else would come in at <see cref="Accept"/>.
/// </summary>
public sealed class ExternalActivity : Singleton<ExternalActivity>
{
    private readonly Action<string>?[] _subscribers = new Action<string>?[Enum.GetValues<Type>().Length];

    public enum Type { Shortcut, Spotlight, UserActivity, TakeScreenshot }

    public void Subscribe(Type type, Action<string> action) => _subscribers[(int)type] += action;
    public void Unsubscribe(Type type, Action<string> action) => _subscribers[(int)type] -= action;

    protected override void OnUpdate()
    {
        if (Input.Down(Key.Print))
            Accept(Type.TakeScreenshot, "");
    }

    /// <summary>A shortcut comes as an object whose member "type" is its name, all else as it is.</summary>
    public void Accept(Type type, string userInfo)
    {
        if (type == Type.Shortcut)
        {
            CrashReporterHelper.Log("ExternalActivity.ShortcutCallAccepted: " + userInfo);
            if (Json.Deserialize(userInfo) is not Dictionary<string, object?> info)
            {
                Log.Error("ExternalActivity.ShortcutCallAccepted: can't parse userInfo");
                return;
            }
            if (info.GetValueOrDefault("type") is not string { Length: > 0 } name)
            {
                Log.Error("ExternalActivity.ShortcutCallAccepted: can't parse type");
                return;
            }
            userInfo = name;
        }
        _subscribers[(int)type]?.Invoke(userInfo);
    }
}
