using BenchmarkDotNet.Running;

// dotnet run -c Release --project benchmarks -- --filter '*Raycast*'
// dotnet run -c Release --project benchmarks -- battle 2 [picture.png]
// dotnet run -c Release --project benchmarks -- play
// dotnet run -c Release --project benchmarks -- characters
// dotnet run -c Release --project benchmarks -- fight 10
if (args is ["battle", var level, ..])
    BattleBenchmark.Draw(int.Parse(level, System.Globalization.CultureInfo.InvariantCulture), args.ElementAtOrDefault(2));
else if (args is ["play"])
    MapBenchmark.Play();
else if (args is ["characters"])
    CharacterBenchmark.Play();
else if (args is ["fight", var minutes])
    BattleInGame.Run(int.Parse(minutes, System.Globalization.CultureInfo.InvariantCulture));
else
    BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
