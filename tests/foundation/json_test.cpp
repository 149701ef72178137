#include "foundation/engine_log.h"
#include "foundation/json/json.h"
#include "foundation/random.h"
#include "tests/foundation/test_records.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace kestrova {

using namespace depot;
using testing::HasSubstr;

constexpr std::string_view FullManifest =
    R"({"Name":"Dépôt \"7\"\n","IsSealed":true,"Count":3,"Version":9007199254740993,"Stamp":18446744073709551615,)"
    R"("Share":0.1,"Rate":1e+300,"Cost":4.99,"At":"2020-01-02T03:04:05.5000000Z","Lasts":"1.09:00:00",)"
    R"("Money":{"Real":5,"Virtual":1200},"Note":"","Cache":[],"Stock":{"Steel":2,"Cloth":1},"Shelves":{"-4":"x"},)"
    R"("Routes":[{"Key":11,"Value":1}],"Limits":[1,2],)"
    R"("Load":[null,{"$type":"Depot.Records.Crate, Depot","Label":"tools","Of":5,"Weight":20}],)"
    R"("Extras":{"a":null,"b":true,"c":7,"d":0.5,"e":"t","f":{"$type":"Depot.Records.Crate, Depot","Label":"","Of":4,)"
    R"("Weight":1},"g":[1, 2]},"Raw":{"any": [1]},"$values":[4]})";

std::string ErrorOf(std::string_view json) {
    EngineLog::SetCapture([](auto...) {});
    std::string message = "it was read";
    try {
        FromJson<Manifest>(json);
    } catch (const Error& error) { message = error.what(); }
    EngineLog::SetCapture({});
    return message;
}

TEST(Json, ReadsListsThatNameTheirType) {
    const auto manifest = FromJson<Manifest>(
        R"({"Load":{"$type":"List","$values":[null,{"$type":"Depot.Records.Crate, Depot","Label":"tools"}]},"Count":3})");
    ASSERT_EQ(manifest.Load.size(), 2u);
    EXPECT_EQ(manifest.Load[1].As<Crate>()->Label, "tools");
    EXPECT_EQ(manifest.Count, 3);
    EXPECT_THAT(ErrorOf(R"({"Load":{"$type":"List","$values":7}})"),
                HasSubstr("A list was expected. At Load"));
    EXPECT_THAT(ErrorOf(R"({"Load":{"$type":"List"}})"), HasSubstr("A list was expected. At Load"));
}

TEST(Json, ReadsEveryTypeOfMemberAndWritesItBack) {
    const auto manifest = FromJson<Manifest>(FullManifest);
    EXPECT_EQ(manifest.Stock.At(Fabric::Cloth), 1);
    EXPECT_EQ(manifest.Load[1].As<Crate>()->Of, Fabric::Cloth);
    EXPECT_EQ(manifest.Extras.At("f").To<Ref<Crate>>()->Weight, 1);
    EXPECT_EQ(ToJson(manifest), FullManifest);
    EXPECT_EQ(ToJson(FromJson<Manifest>(ToJson(manifest, JsonLayout::Indented))), FullManifest);
}

TEST(Json, MissingMembersKeepTheirDefaultsAndUnknownOnesAreSkipped) {
    const auto manifest = FromJson<Manifest>("\xEF\xBB\xBF {\"Unknown\":{\"a\":[1,{}]},\"Name\":null} ");
    EXPECT_EQ(manifest.Count, 7);
    EXPECT_EQ(manifest.Version, -1);
    EXPECT_FALSE(manifest.Cache);
}

TEST(Json, ReadsOfADerivedRecordWhatTheMemberHasRoomFor) {
    const auto crates = FromJson<std::vector<Crate>>(
        R"([{"$type":"Depot.Records.Truck, Depot","Weight":4,"Load":[null]},{"Weight":5}])");
    ASSERT_EQ(crates.size(), 2u);
    EXPECT_EQ(crates[0].Weight, 4);
    EXPECT_EQ(crates[1].Weight, 5);
}

TEST(Json, ReadsMemberNamesInAnyCase) {
    const auto manifest = FromJson<Manifest>(R"({"count":5,"IsSealed":true,"LOAD":[null],"isSeal":false})");
    EXPECT_EQ(manifest.Count, 5);
    EXPECT_TRUE(manifest.IsSealed);
    EXPECT_EQ(manifest.Load.size(), 1u);
}

TEST(Json, ReadsGenericRecords) {
    const auto answer = FromJson<Envelope<std::vector<Ref<Crate>>>>(R"({"Content":[{"Weight":4}]})");
    EXPECT_EQ(answer.Content[0]->Weight, 4);
}

TEST(Json, WritesTheTypeOnlyIfItDiffersFromTheMembersType) {
    const Ref<Truck> truck = New<Truck>();
    truck->Trailer = New<Truck>();
    truck->Load = {truck->Trailer};
    const std::string text = ToJson(truck);
    EXPECT_THAT(text, HasSubstr(R"("Load":[{"$type":"Depot.Records.Truck, Depot")"));
    EXPECT_THAT(text, HasSubstr(R"("Trailer":{"Label")"));
    EXPECT_TRUE(text.starts_with(R"({"Label")"));
}

TEST(Json, ErrorsNameTheMemberAndLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"{\"Routes\":[{\"Key\":1},\n{\"Key\":\"x\"}]}",
         "A whole number was expected. At Routes[1].Key (line 2)"},
        {R"({"Count":5.0})", "At Count (line 1)"},
        {R"({"Count":4000000000})", "does not fit into 32 bits"},
        {R"({"Load":[{"Label":"x"}]})",
         "Cargo is abstract: the object must begin with \"$type\". At Load[0]"},
        {R"({"Load":[{"$type":"Depot.Records.Manifest, Depot"}]})", "is no Cargo"},
        {R"({"Load":[{"$type":"System.Evil"}]})", "There is no record type \"System.Evil\""},
        {R"({"At":"yesterday"})", "A date such as"},
        {R"({"Name":"x"} {})", "improper structure"},
        {"", "The text is empty."},
        {R"({"Name":"x)", "never closed. At Name (line 1)"},
        {"{\"Name\":\"\\\"x\",\n\"Fuel\":\"x,\n\"At\":\"x\"}", "never closed. At Fuel (line 2)"},
        {"{\n\"Name\":\"\xE4\",\n\"Count\":1}", "UTF-8 At Name (line 2)"},
        {"{\n\"Name\":\"\t\",\n\"Count\":1}", "At Name (line 2)"},
        {R"({"Limits":[1,2,3]})", "At most two."},
        {R"({"Stock":{"Steel":1,"Steel":2}})", "An item with the same key has already been added."},
    };
    for (const auto& [json, message] : cases) EXPECT_THAT(ErrorOf(json), HasSubstr(message)) << json;
    EXPECT_THAT(ErrorOf(std::string(500, '[')), HasSubstr("An error has occurred while deserializing data."));
    EXPECT_LT(ErrorOf(R"({"$type":")" + std::string(1'000'000, 'x') + "\"}").size(), 10'000u)
        << "a stranger's request can't fill the server's log";
}

TEST(Json, MisspeltMembersOfAuthoredFilesAreErrors) {
    Crate crate;
    const auto read = [&](JsonReader& reader) { CodecFor<Crate>::Read(reader, crate); };
    ReadJson(R"({"//": "why", "Weight": 3, "Of": "Wood"})", read,
             {.Source = "a.json", .AllowsUnknown = false});
    EXPECT_EQ(crate.Of, Fabric::Wood);
    try {
        ReadJson("{\n\"Wieght\": 3}", read, {.Source = "a.json", .AllowsUnknown = false});
        FAIL();
    } catch (const SerializationError& error) {
        EXPECT_STREQ(error.what(), "a.json: Crate has no such member. At Wieght (line 2).");
    }
}

TEST(Json, MasksCredentials) {
    EXPECT_EQ(
        MaskCredentials(R"({"AuthToken" : "a\"b","Signature":"x","Name":"AuthToken","receiptData":"cut)"),
        R"({"AuthToken" : "***","Signature":"***","Name":"AuthToken","receiptData":"***")");
    EXPECT_EQ(MaskCredentials(R"({"authToken":"a","DeviceId":"b"})"),
              R"({"authToken":"***","DeviceId":"***"})");
    const std::string huge = R"({"AuthToken":")" + std::string(1'000'000, 'x');
    EXPECT_LT(MaskCredentials(huge).size(), 100u);
    EXPECT_LT(MaskCredentials("{\"Text\":\"" + huge).size(), 5'000u) << "the log is no copy of every answer";
}

TEST(Value, AskingForAnotherTypeThrows) {
    EXPECT_EQ(Value(Fabric::Steel).To<Fabric>(), Fabric::Steel);
    EXPECT_EQ(Value(3).To<double>(), 3.0);
    EXPECT_FALSE(Value().To<Ref<Crate>>());
    EXPECT_THROW(Value("x").To<int>(), InvalidCastError);
    EXPECT_THROW(Value(New<Truck>()).To<Ref<Manifest>>(), InvalidCastError);
}

TEST(Ref, CopiesShareOneRecord) {
    const Ref<Crate> crate = New(Crate{});
    const Ref<Cargo> same = crate;
    same->Label = "ours";
    EXPECT_EQ(crate->Label, "ours");
    EXPECT_TRUE(same == crate);
    EXPECT_FALSE(same.As<Truck>());
    EXPECT_THROW(Ref<Crate>()->Weight = 1, NullReferenceError);
}

/// Every registered record that is sent or stored must survive writing and reading.
TEST(Records, EveryRecordReadsBackWhatItWrote) {
    for (const RecordInfo* type : RecordInfo::All()) {
        const bool isAuthored = type->TypeName == type->Name;  // components are only read, never written
        if (!type->Construct || isAuthored) continue;
        JsonWriter first, second;
        const RecordRef made = RecordRef::Make(*type);
        first.Record(made.Address(), *type, true);
        const std::string text = first.Take();
        RecordRef read;
        ReadJson(text, [&](JsonReader& reader) { reader.Reference(read, nullptr); });
        second.Record(read.Address(), read.Type(), true);
        EXPECT_EQ(second.Take(), text);
    }
}

/// Cut, repeated and scrambled texts are either read or refused with one of our errors; the sanitizers find memory
/// faults.
TEST(Json, DamagedTextsNeverCrash) {
    EngineLog::SetCapture([](auto...) {});
    Random random(7);
    for (int round = 0; round < 20'000; ++round) {
        std::string text(FullManifest);
        for (int i = random.Range(1, 5); i > 0; --i) {
            const auto place = std::size_t(random.Range(0, int(text.size())));
            const auto length = std::size_t(random.Range(0, 30));
            switch (random.Range(0, 4)) {
                case 0: text.erase(place, length); break;
                case 1: text.insert(place, text.substr(place, length)); break;
                case 2: text.insert(place, 1, "{}[],:\"\\0-eE.tn\0 "[random.Range(0, 17)]); break;
                default: text[place] = char(random.Range(0, 256)); break;
            }
            if (text.empty()) break;
        }
        try {
            const auto manifest = FromJson<Manifest>(text);
            FromJson<Manifest>(ToJson(manifest));
        } catch (const Error&) {}
    }
    EngineLog::SetCapture({});
}

}  // namespace kestrova
