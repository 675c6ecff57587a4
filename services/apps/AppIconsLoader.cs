using System.Globalization;
using Ostrel.Network;
using Ostrel.Service.Media;

namespace Ostrel;

/// <summary>Brings the icons of programs, once from their server and then from the cache.</summary>
public sealed class AppIconsLoader
{
    /// <summary>The texture belongs to it.</summary>
    public delegate void Completion(AppInfo info, Texture texture);

    /// <summary>Where an icon is kept. Its name comes from a server.</summary>
    public static string IconsPath(AppInfo info, float desireSize) =>
        Path.Combine(Paths.TemporaryCachePath, "Icons", $"icon_{CacheName.Of(info.Identifier ?? "")}_x{Number(desireSize)}");

    /// <param name="desireSize">Pixels.</param>
    /// <param name="complete">Never called for an icon that can't be had.</param>
    public void Load(AppInfo info, float desireSize, Completion complete)
    {
        var path = IconsPath(info, desireSize);
        if (File.Exists(path))
            Read(path, info, complete);
        else if (GenerateURL(info.Icon, desireSize) is { } url)
            DownloadFile.LoadWithEtag(url, path, status =>
            {
                if (status is DownloadFile.DownloadStatus.Complete or DownloadFile.DownloadStatus.NotModified)
                    Read(path, info, complete);
            });
    }

    public void Load(IEnumerable<AppInfo> infos, float desireSize, Completion complete)
    {
        foreach (var info in infos)
            Load(info, desireSize, complete);
    }

    /// <summary>That of the smallest size which is large enough, or else of the largest.</summary>
    internal static string? GenerateURL(AppIcon icon, float desireSize)
    {
        if (string.IsNullOrEmpty(icon.SourceUrl))
            return null;
        var (exact, best, bestNumber) = ("x" + Number(desireSize), "", 0f);
        if (icon.Sizes.Contains(exact))
            return icon.SourceUrl + exact;
        foreach (var size in icon.Sizes)
        {
            if (!float.TryParse(size.AsSpan(Math.Min(1, size.Length)), NumberStyles.Float, CultureInfo.InvariantCulture, out var number))
            {
                Log.Error($"AppIconsLoader.GenerateURL: can't parse icon size: \"{size}\"");
                return null;
            }
            if (best.Length == 0 || (bestNumber < desireSize ? number > bestNumber : number >= desireSize && number < bestNumber))
                (best, bestNumber) = (size, number);
        }
        return icon.SourceUrl + best;
    }

    private static string Number(float size) => size.ToString(CultureInfo.InvariantCulture);

    /// <summary>What turns out to be no picture is fetched anew the next time.</summary>
    private static void Read(string path, AppInfo info, Completion complete) => TextureLoader.LoadTextureDirect("file://" + path, texture =>
    {
        if (texture != null)
            complete(info, texture);
        else
            Utils.DeleteFileSafe(path);
    });
}
