using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;
using Benchmarks;

// dotnet run -c Release --project benchmarks -- --filter *Motion*
// dotnet run -c Release --project benchmarks -- window tower 10
// dotnet run -c Release --project benchmarks -- window sprites 10
// dotnet run -c Release --project benchmarks -- window launch
if (args is ["window", "launch", ..])
{
    LaunchMeasurement.Run(args.ElementAtOrDefault(2));
    return;
}
if (args is ["window", var what, ..])
{
    var seconds = args.Length > 2 ? float.Parse(args[2], System.Globalization.CultureInfo.InvariantCulture) : 10;
    if (what is "sprites" or "textures")
        TurningSprites.Run(onOnePage: what == "sprites", seconds);
    else
        WindowMeasurement.Run(what, seconds);
    return;
}
if (args is ["prepare", var folder])
{
    Headless.BusyTower.Prepare(folder);
    return;
}
RunBenchmarks(args);

// Apart from the rest, so that the library is not loaded into a window whose memory is measured.
static void RunBenchmarks(string[] args)
{
    var config = DefaultConfig.Instance
        .AddJob(Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance))
        .WithArtifactsPath(Path.Combine(Path.GetTempPath(), "benchmarks"));
    BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args, config);
}
