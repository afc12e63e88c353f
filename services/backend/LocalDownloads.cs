namespace Services;

/// <summary>What can happen to a file between the server and the player.</summary>
public enum DownloadMishap
{
    None,

    /// <summary>Half of it arrives.</summary>
    CutOff,

    /// <summary>All of it arrives, but not as it was sent.</summary>
    Damaged,
}

/// <summary>Hands out downloads only while the line to the server stands, and spoils one when asked to.</summary>
internal sealed class LocalDownloads(LocalLine line, IContentSource source) : IContentSource
{
    public async Task<Stream> Open(string file, CancellationToken cancel)
    {
        if (!line.HasNetwork || !line.IsServerUp)
            throw new IOException($"The server of {file} cannot be reached.");
        var mishap = file == Catalogue.FileName ? DownloadMishap.None : line.NextDownload;
        if (mishap == DownloadMishap.None)
            return await source.Open(file, cancel);

        line.NextDownload = DownloadMishap.None;
        var spoilt = new MemoryStream();
        await using (var whole = await source.Open(file, cancel))
            await whole.CopyToAsync(spoilt, cancel);
        if (mishap == DownloadMishap.CutOff)
            spoilt.SetLength(spoilt.Length / 2);
        else
            spoilt.GetBuffer()[spoilt.Length / 2] ^= 0xFF;
        spoilt.Position = 0;
        return spoilt;
    }
}
