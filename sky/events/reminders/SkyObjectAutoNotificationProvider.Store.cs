using System.Globalization;
using Ostrel.Service.Notification;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Notifications;

// The patterns are kept among the settings. Their passes lie in files that can be made again.
public sealed partial class SkyObjectAutoNotificationProvider
{
    private const string Keys = "Ostrel.NoctovaPro.Notifications.SkyObjectAutoNotificationProvider.";
    private const string PreferencesSkyObjectsKey = Keys + "SkyObjects";
    private const string PreferencesJdKey = Keys + "Jd";
    private const string PreferencesVersionKey = Keys + "Version";
    private const string NotificationIdSequenceKey = Keys + "NotificationIdSequence";
    private const string DirectoryName = "SkyObjectAutoNotifications";

    // Patterns that only another version understands, as it wrote them. They stay in the list for it.
    private readonly List<object?> _unread = [];

    private static string Folder => Path.Combine(Paths.TemporaryCachePath, DirectoryName);

    private static string FileOf(Notification template) => Path.Combine(Folder, template.Id.ToString(CultureInfo.InvariantCulture) + ".json");

    /// <summary>-1, -2 and so on; 0 means none.</summary>
    private static int TakeId()
    {
        var id = (PreferencesEx.GetInt(NotificationIdSequenceKey) - 1) % LastId;
        if (id >= 0)
            id = -1;
        PreferencesEx.SetInt(NotificationIdSequenceKey, id);
        PreferencesEx.SaveBeside();
        return id;
    }

    private void LoadTemplates()
    {
        foreach (var entry in Json.Deserialize(PreferencesEx.GetString(PreferencesSkyObjectsKey)) as List<object?> ?? [])
        {
            if (entry is not Dictionary<string, object?> map || map.GetValueOrDefault("Id") is not long id
                || map.GetValueOrDefault("UserInfo") is not Dictionary<string, object?> info
                || Notification.FromUserInfo(info, null, _objects) is not { ObjectKey: not null } template)
            {
                _unread.Add(entry);
                continue;
            }

            template.Id = (int)id;
            TemplateNotifications.Add(template);
            if (map.GetValueOrDefault("Elements") is string elements)
                _elements[template.Id] = elements;
        }

        List<(SkyObjectType, int)> absent = [.. TemplateNotifications.Where(its => its.ConnectedObject == null).Select(its => its.ObjectKey!.Value)];
        if (absent.Count > 0)
            _objects.GetServerSkyObjects(absent, static _ => { });
    }

    private void SaveTemplates(List<Notification> templates)
    {
        PreferencesEx.SetString(PreferencesSkyObjectsKey, Json.Serialize(templates.ConvertAll<object?>(its => new Dictionary<string, object?>
        {
            ["UserInfo"] = its.UserInfo,
            ["Id"] = (long)its.Id,
            ["Elements"] = _elements.GetValueOrDefault(its.Id),
        }).Concat(_unread)));
        PreferencesEx.SaveBeside();
    }

    private void SaveJd(double jd)
    {
        _jd = jd;
        PreferencesEx.SetString(PreferencesJdKey, Json.Serialize(jd));
        PreferencesEx.SetString(PreferencesVersionKey, Versions.Version.ToString());
        PreferencesEx.SaveBeside();
    }

    private void LoadPasses()
    {
        List<Notification> templates = [.. TemplateNotifications];
        CallOnWorkThread(() => templates.ConvertAll(ReadPasses), passes =>
        {
            if (passes == null)
            {
                Log.Error("SkyObjectAutoNotificationProvider.ctor: Actual Notifications are not loaded!");
                return;
            }

            for (var i = 0; i < templates.Count; i++)
                if (passes[i] is { } known)
                    ActualNotifications.Add((templates[i], known));

            // Another version may find passes where the last one found none.
            _jd = PreferencesEx.GetString(PreferencesVersionKey) == Versions.Version.ToString()
                ? JsonHelper.GetDouble(Json.Deserialize(PreferencesEx.GetString(PreferencesJdKey))) ?? 0 : 0;
            IsLoaded = true;
            Follow();
            UpdateNotifications(null);
            Loaded?.Invoke(this);
        });
    }

    /// <summary>Null without a file that can be read.</summary>
    private static List<LocalNotification>? ReadPasses(Notification template) =>
        Json.Deserialize(Utils.ReadAllTextSafe(FileOf(template))) is List<object?> entries
            ? [.. entries.Select(LocalNotification.Parse).OfType<LocalNotification>().OrderBy(static its => its.FireDate)]
            : null;

    private static List<(Notification, List<LocalNotification>)> SavePasses(List<(Notification Template, List<LocalNotification> Notifications)> passes)
    {
        foreach (var (template, notifications) in passes)
            Utils.WriteAllTextSafe(FileOf(template), Json.Serialize(notifications.ConvertAll(static its => its.ToDictionary())));
        return passes;
    }

    /// <summary>Files of patterns that are gone.</summary>
    private static bool DeleteOther(List<Notification> templates)
    {
        string[] gone = [.. Utils.GetDirectoryFilesSafe(Folder, "*.json").Except(templates.ConvertAll(FileOf))];
        Array.ForEach(gone, static file => Utils.DeleteFileSafe(file));
        return gone.Length > 0;
    }
}
