namespace Ostrel;

/// <summary>Unpacks an archive on a thread of its own and answers on the main one.</summary>
public static class ThreadedExtractor
{
    public enum ExtractMode
    {
        /// <summary>One gzip file into one file.</summary>
        FileMode,

        /// <summary>A zip archive into a folder.</summary>
        FolderMode,
    }

    public enum ExtractResult { NotReady, Extracted, ErrorBadArchive, ErrorUndefined }

    public static void Extract(string srcPath, string dstPath, ExtractMode mode, Action<ExtractResult> onFinish)
    {
        ArgumentNullException.ThrowIfNull(onFinish);
        new Thread(() =>
        {
            var result = Extract(srcPath, dstPath, mode);
            Engine.MainThread.Post(_ => onFinish(result), null);
        })
        { IsBackground = true, Name = "Extractor" }.Start();
    }

    private static ExtractResult Extract(string srcPath, string dstPath, ExtractMode mode)
    {
        try
        {
            if (!File.Exists(srcPath))
                throw new FileNotFoundException("There is no archive " + srcPath);
            if (mode == ExtractMode.FolderMode)
                Zip.ExtractFiles(srcPath, dstPath);
            else
                Zip.UnzipFile(srcPath, dstPath);
            return ExtractResult.Extracted;
        }
        catch (Exception e)
        {
            Log.Error("ThreadedExtractor.ThreadedExtractor exception: " + e.Message);
        }
        try
        {
            if (Zip.TestArchive(srcPath))
                return ExtractResult.ErrorUndefined;
            Log.Error($"TestArchive {srcPath} failed");
            return ExtractResult.ErrorBadArchive;
        }
        catch (Exception e)
        {
            Log.Error("ThreadedExtractor.ThreadedExtractor exception: " + e.Message);
            return ExtractResult.ErrorUndefined;
        }
    }
}
