using BenchmarkDotNet.Running;

// dotnet run -c Release --project benchmarks -- --filter '*Raycast*'
// dotnet run -c Release --project benchmarks -- battle 2 [picture.png]
// dotnet run -c Release --project benchmarks -- play
// dotnet run -c Release --project benchmarks -- characters
// dotnet run -c Release --project benchmarks -- fight 10
// dotnet run -c Release --project benchmarks -- robot [minutes] [seed]
if (args is ["battle", var level, ..])
    BattleBenchmark.Draw(int.Parse(level, System.Globalization.CultureInfo.InvariantCulture), args.ElementAtOrDefault(2));
else if (args is ["play"])
    MapBenchmark.Play();
else if (args is ["characters"])
    CharacterBenchmark.Play();
else if (args is ["fight", var minutes])
    BattleInGame.Run(int.Parse(minutes, System.Globalization.CultureInfo.InvariantCulture));
else if (args is ["robot", ..])
    return Robot.Run(Number(1, 10), Number(2, 1)) ? 0 : 1;
else
    BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
return 0;

int Number(int place, int usual) => int.Parse(args.ElementAtOrDefault(place) ?? usual.ToString(), System.Globalization.CultureInfo.InvariantCulture);
